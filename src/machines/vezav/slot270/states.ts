import { inject } from '#core/di/inject';
import type { BaseState } from '#engine/scene/states/BaseState';
import * as kit from '../../kit';

const { STOP } = kit.GameStateMachineStates;

export const STICK_ICONS = 'STICK_ICONS';
export const WIN_LINES_ACTION = 'WIN_LINES_ACTION';

export class StopToStickIcons extends kit.partTransition(({ currentFreeSpins }) => !currentFreeSpins) {
  constructor(
    source: BaseState,
    target: BaseState,
    holder: kit.IResponseHolder,
    private readonly config: kit.IWatermarkIconsConfig,
  ) {
    super(source, target, holder);
  }

  protected override responseEventTest(event: kit.ResponseEvent) {
    const hasLanded = kit.iconsOnReels(event.response.viewReels, this.config.watermarkIcons).length > 0;
    return hasLanded && super.responseEventTest(event);
  }
}
export class StickIconsStateMachineBehavior extends kit.stateBehavior(STICK_ICONS, StopToStickIcons) {
  private readonly config = inject(kit.IWatermarkIconsConfig);

  override configureTransitions(builder: kit.StateMachineBuilder) {
    const create = (source: BaseState, target: BaseState) =>
      new StopToStickIcons(source, target, this.responseHolder, this.config);
    builder.from(STOP).makeTransitionTo(StopToStickIcons, STICK_ICONS, create);
    builder.from(STICK_ICONS).makeTransitionsOf(STOP);
  }
}

/** The last free spin shows its win before the series ends. */
export class StopToWinLinesAction extends kit.partTransition(
  ({ currentFreeSpins, freeSpins, reSpinCount, isBonus }, { isSeriesOpen }) =>
    isSeriesOpen && currentFreeSpins > 0 && !freeSpins.count && !reSpinCount && !isBonus,
) {}
export class WinLinesActionStateMachineBehavior extends kit.stateBehavior(WIN_LINES_ACTION, StopToWinLinesAction) {}
