import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { Wheel } from '../../framework/components/wheels/Wheel';
import {
  WheelDecelerationPhase,
  WheelSpinConfig,
  WheelSpinPhaseBuilder,
} from '../../framework/components/wheels/wheelPhases';
import { type ISectorChangedHandler, WheelUtils } from '../../framework/components/wheels/wheelRecords';

/** Turns at full speed until the slowing down must begin in order to end on the target. */
export class BonusWheelStopPhase extends WheelDecelerationPhase {}

class BonusWheelSpinPhaseBuilder extends WheelSpinPhaseBuilder {
  protected override createStopPhase() {
    return new BonusWheelStopPhase();
  }
}
export class Bonus333WheelConfigBase extends WheelSpinConfig {}
export class Bonus343WheelConfigBase extends WheelSpinConfig {}
export class Bonus333WheelSpinPhaseBuilder extends BonusWheelSpinPhaseBuilder {}
export class Bonus343WheelSpinPhaseBuilder extends BonusWheelSpinPhaseBuilder {}

export class WheelTickSoundHandler implements ISectorChangedHandler {
  constructor(private readonly soundScene: Pick<ControlNode, 'postStateMachineEvent'>) {}

  onSectorChanged() {
    this.soundScene.postStateMachineEvent('tick_1');
    this.soundScene.postStateMachineEvent('tick_2');
  }
}

/** Turns the wheel of one round: it starts before the server is asked, and stops on the sector that the answer names. */
export class BonusWheelProcessController {
  private target = new TaskCompletionSource<number>();
  private spin: Promise<unknown> | undefined;

  constructor(
    readonly wheel: Wheel<string>,
    /** The id of the item on each sector. */
    private readonly itemIds: readonly number[],
  ) {}

  startRotating(token: CancellationToken) {
    this.target = new TaskCompletionSource<number>();
    this.spin = this.wheel.spinAsync(this.target.task, token);
    // A game that ends while the server is asked never waits for the wheel.
    this.spin.catch(() => {});
  }
  getSectorId(wonItemId: number) {
    return this.itemIds.indexOf(wonItemId);
  }
  async rotateToItemAsync(sectorId: number, token: CancellationToken) {
    if (!this.spin) this.startRotating(token);
    const { spin } = this;
    this.spin = undefined;
    this.target.trySetResult(sectorId);
    await spin;
  }
}

export class WheelSectorContent {
  constructor(
    readonly itemId: number,
    readonly value = 0,
  ) {}
}
export class RightCellWheelSectorBuilder {
  private readonly contents: WheelSectorContent[] = [];

  /** Adds a sector of one cell. */
  addSector(content: WheelSectorContent) {
    this.contents.push(content);
  }
  build() {
    return WheelUtils.createSectors(this.contents);
  }
}

export class Slot283BonusScreenLoadedEvent {}
