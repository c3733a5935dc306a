import { stateBehavior } from '../../framework/core/states/customBehaviors';
import { partTransition } from '../../framework/core/states/transitions';
import { iconsOnReels } from '../../framework/wins/presentation/winCells';
import { watermarkIcons } from './Slot270Config';

export const STICK_ICONS = 'STICK_ICONS';
export const WIN_LINES_ACTION = 'WIN_LINES_ACTION';

export class StopToStickIcons extends partTransition(
  ({ viewReels, currentFreeSpins }) => !currentFreeSpins && iconsOnReels(viewReels, watermarkIcons).length > 0,
) {}
export class StickIconsStateMachineBehavior extends stateBehavior(STICK_ICONS, StopToStickIcons) {}

/** The last free spin shows its win before the series ends. */
export class StopToWinLinesAction extends partTransition(
  ({ currentFreeSpins, freeSpins, reSpinCount, isBonus }, { isSeriesOpen }) =>
    isSeriesOpen && currentFreeSpins > 0 && !freeSpins.count && !reSpinCount && !isBonus,
) {}
export class WinLinesActionStateMachineBehavior extends stateBehavior(WIN_LINES_ACTION, StopToWinLinesAction) {}
