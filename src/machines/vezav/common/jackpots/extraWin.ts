import { type JackpotItemView, JackpotPanelItemComponent } from '../../../framework/components/jackpots/panelItems';
import { transitionBehavior } from '../../../framework/core/states/customBehaviors';
import { GameStateMachineStates } from '../../../framework/core/states/GameStateMachineStates';
import { StateMachineBehavior } from '../../../framework/core/states/IStateMachineBehavior';
import { partTransition } from '../../../framework/core/states/transitions';
import { FooterWithoutLines } from '../../../framework/screen/footer/footers';

const { EXTRA_WIN, REGULAR_SPIN } = GameStateMachineStates;

/** Free spins go first, as long as some are left or their end has not been shown. */
export class ExtraWinToRegularSpinTransition extends partTransition(
  ({ freeSpins, reSpinCount }, { isSeriesOpen }) => !freeSpins.count && !reSpinCount && !isSeriesOpen,
) {}

/** Leads from an extra win back to the regular spins. */
export class Slot253ExtraWinStateMachineBehavior extends transitionBehavior(
  EXTRA_WIN,
  ExtraWinToRegularSpinTransition,
  REGULAR_SPIN,
  [StateMachineBehavior.Regular, StateMachineBehavior.ExtraWin],
) {}

/** A footer that does not name the number of lines. */
export class Slot253Footer extends FooterWithoutLines {}

export type Slot253JackpotPanelItem = JackpotItemView;
/** Shows one jackpot of the panel. */
export class Slot253JackpotPanelItemComponent extends JackpotPanelItemComponent<Slot253JackpotPanelItem> {}
