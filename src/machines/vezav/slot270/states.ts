import * as kit from '../../kit';
import { watermarkIcons } from './Slot270Config';

export const STICK_ICONS = 'STICK_ICONS';
export const WIN_LINES_ACTION = 'WIN_LINES_ACTION';

export class StopToStickIcons extends kit.partTransition(
  ({ viewReels, currentFreeSpins }) => !currentFreeSpins && kit.iconsOnReels(viewReels, watermarkIcons).length > 0,
) {}
export class StickIconsStateMachineBehavior extends kit.stateBehavior(STICK_ICONS, StopToStickIcons) {}

/** The last free spin shows its win before the series ends. */
export class StopToWinLinesAction extends kit.partTransition(
  ({ currentFreeSpins, freeSpins, reSpinCount, isBonus }, { isSeriesOpen }) =>
    isSeriesOpen && currentFreeSpins > 0 && !freeSpins.count && !reSpinCount && !isBonus,
) {}
export class WinLinesActionStateMachineBehavior extends kit.stateBehavior(WIN_LINES_ACTION, StopToWinLinesAction) {}
