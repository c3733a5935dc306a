import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { PowerPlaySpinsReward } from '#framework/api/slots/PowerPlayApi';

/** Tells where an item of a list lets its coins fly, and how many. */
export class CoinsAnimationArgs {
  index = 0;
  coinsAnimationHolder: ContainerNode | undefined;
  userBonusAmount = 0;
}

export class MachineStageArgs {
  constructor(
    public gameSubTypeId = 0,
    public stageCancellationToken = new CancellationTokenSource().token,
  ) {}
}

export class TimedMultiplierEntry {
  id = 0;
  duration = 0;
  multiplier = 0;
}

export class WidgetImages {
  widgetProfileImage: AbstractNode | undefined;
  toasterLogoImage: AbstractNode | undefined;
  mainButtonSmallImage: AbstractNode | undefined;
  explosionImage: AbstractNode | undefined;
}

export class ToasterTexts {
  constructor(
    public toasterLabelText?: string,
    public toasterFullLabelText?: string,
  ) {}
}

/** The player's packages of power play have changed. */
export class MaasMachinePowerPlaySpinsUpdateEvent {
  constructor(
    public machineId = 0,
    public powerPlaySpinsRewards: readonly PowerPlaySpinsReward[] = [],
  ) {}
}
