import { enumTools } from '#core/records/enumTools';

/** How large the server considers a win. All but the first two bring a popup. */
export enum ExtraWinType {
  Undefined,
  Normal,
  BigWin,
  BigWinAndDust,
  MegaWin,
  EpicWin,
  FreeXpBigWin,
  SuperWin,
}
export const ExtraWinTypeTools = enumTools('ExtraWinType', ExtraWinType);
