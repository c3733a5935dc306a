import { RandomUtils } from '#engine/RandomUtils';
import * as kit from '../../kit';
import { EMPTY_ICON, Slot159Constants } from './Slot159Constants';

const { LONG_ICONS, NOT_LANDED_ICONS } = Slot159Constants;
const { COLLECT_COINS_PRIZE_POOL } = kit.CheckpointWinTypes;

export class Slot159Helper {
  /** Widens the icon that has landed to the strip that is seen. */
  static changeSpinResult({ viewReels }: Pick<kit.SpinResponse, 'viewReels'>) {
    if (Slot159Helper.isEmptyIconOnReel(viewReels)) {
      const icon = RandomUtils.randomElement(LONG_ICONS)!;
      viewReels.splice(0, Infinity, [icon], [icon], [icon]);
      return;
    }
    viewReels.unshift([RandomUtils.randomElement(NOT_LANDED_ICONS)!]);
    viewReels.push([RandomUtils.randomElement(NOT_LANDED_ICONS)!]);
  }

  static isEmptyIconOnReel(viewReels: kit.ReelIcons) {
    return viewReels.flat().includes(EMPTY_ICON);
  }

  static isJackpotActivated(state: Pick<kit.ProgressiveState, 'checkpoints'> | undefined) {
    return !!state?.checkpoints?.some(({ winType }) => winType === COLLECT_COINS_PRIZE_POOL);
  }

  static canCollectPrize(prize: number) {
    return prize > 0;
  }

  static getButtonState(isEnabled: boolean) {
    return isEnabled ? 'up' : 'dis';
  }
}

const landedCell = 1;

/** The server tells only the icon that has landed. */
export class Slot159SpinResponseModifier implements kit.ISpinMappingModifier {
  modify(response: kit.SpinResponse) {
    if (response.viewReels.length !== 1) return;
    Slot159Helper.changeSpinResult(response);
    for (const line of response.winLines) line.iconsIndexes = [landedCell];
  }
}
