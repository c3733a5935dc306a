import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot118Constants } from './Slot118Constants';

const { INITIAL_FAKE_REEL_ICON_INDEXES, BONUS_ICON_INDEX, WILD_ICON_INDEX, MAIN_SLOT_ID } = Slot118Constants;

export class Slot118RandomIconsComponent extends kit.BoundedRandomIconsComponent {
  constructor() {
    super(INITIAL_FAKE_REEL_ICON_INDEXES);
  }
}

export class Slot118WinLinesAnimation extends kit.WinLinesBlinkAnimation {
  protected override createSingleLineSoundBlinkAction(item: kit.AnimationLinesDataItem) {
    return this.createSoundItemAction(item, [BONUS_ICON_INDEX, WILD_ICON_INDEX]);
  }
}

export class Slot118MiniSlotAnimator extends kit.MiniSlotAnimator {}
export class Slot118MiniSlotComponent extends kit.MiniSlotComponent {
  constructor() {
    super(MAIN_SLOT_ID, Slot118MiniSlotAnimator);
  }
}

export class Slot118StateMachineBehavior extends kit.StopToScatterStateMachineBehavior {}

export class Slot118Module extends kit.MiniSlotsModule {
  protected readonly randomIcons = Slot118RandomIconsComponent;
  protected readonly miniSlotComponent = Slot118MiniSlotComponent;
  protected readonly winLinesAnimation = Slot118WinLinesAnimation;

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot118StateMachineBehavior);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }
}

export class Slot118Bootstrapper extends kit.MiniSlotsBootstrapper {}

export const machine: kit.Machine = { module: Slot118Module, bootstrapper: Slot118Bootstrapper };
