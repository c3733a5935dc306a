import { ExtraWinType } from '../../core/answers/ExtraWinType';

/** The server tells the type of a win; the client only groups the types. */
export class ExtraWinHelper {
  static readonly BIG_WINS: readonly ExtraWinType[] = [ExtraWinType.BigWin, ExtraWinType.BigWinAndDust];
  static readonly MEGA_WINS: readonly ExtraWinType[] = [
    ExtraWinType.MegaWin,
    ExtraWinType.EpicWin,
    ExtraWinType.FreeXpBigWin,
  ];

  static isBigWin(type: ExtraWinType) {
    return ExtraWinHelper.BIG_WINS.includes(type);
  }

  static isMegaWin(type: ExtraWinType) {
    return ExtraWinHelper.MEGA_WINS.includes(type);
  }

  static isSuperWin(type: ExtraWinType) {
    return type === ExtraWinType.SuperWin;
  }

  static isAnyExtraWin(type: ExtraWinType) {
    return ExtraWinHelper.isBigWin(type) || ExtraWinHelper.isMegaWin(type) || ExtraWinHelper.isSuperWin(type);
  }

  static isFreeXpBigWin(type: ExtraWinType) {
    return type === ExtraWinType.FreeXpBigWin;
  }
}
