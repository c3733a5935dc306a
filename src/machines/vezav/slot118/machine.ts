import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { Machine } from '../../framework/core/game/Machine';
import { StopToScatterStateMachineBehavior } from '../../framework/core/states/customBehaviors';
import type { AnimationLinesDataItem } from '../../framework/wins/presentation/animationData';
import { WinLinesBlinkAnimation } from '../../framework/wins/presentation/featureLineAnimations';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { MiniSlotAnimator } from '../common/miniSlots/MiniSlotAnimator';
import { MiniSlotComponent } from '../common/miniSlots/MiniSlotComponent';
import {
  BoundedRandomIconsComponent,
  MiniSlotsBootstrapper,
  MiniSlotsModule,
} from '../common/miniSlots/miniSlotMachine';
import { Slot118Constants } from './Slot118Constants';

const { INITIAL_FAKE_REEL_ICON_INDEXES, BONUS_ICON_INDEX, WILD_ICON_INDEX, MAIN_SLOT_ID } = Slot118Constants;

export class Slot118RandomIconsComponent extends BoundedRandomIconsComponent {
  constructor() {
    super(INITIAL_FAKE_REEL_ICON_INDEXES);
  }
}

export class Slot118WinLinesAnimation extends WinLinesBlinkAnimation {
  protected override createSingleLineSoundBlinkAction(item: AnimationLinesDataItem) {
    return this.createSoundItemAction(item, [BONUS_ICON_INDEX, WILD_ICON_INDEX]);
  }
}

export class Slot118MiniSlotAnimator extends MiniSlotAnimator {}
export class Slot118MiniSlotComponent extends MiniSlotComponent {
  constructor() {
    super(MAIN_SLOT_ID, Slot118MiniSlotAnimator);
  }
}

export class Slot118StateMachineBehavior extends StopToScatterStateMachineBehavior {}

export class Slot118Module extends MiniSlotsModule {
  protected readonly randomIcons = Slot118RandomIconsComponent;
  protected readonly miniSlotComponent = Slot118MiniSlotComponent;
  protected readonly winLinesAnimation = Slot118WinLinesAnimation;

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot118StateMachineBehavior);
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
  }
}

export class Slot118Bootstrapper extends MiniSlotsBootstrapper {}

export const machine: Machine = { module: Slot118Module, bootstrapper: Slot118Bootstrapper };
