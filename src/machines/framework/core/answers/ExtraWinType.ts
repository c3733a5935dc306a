import { enumTools } from '#core/records/enumTools';

/** How large the server considers a win. All but the first two bring a popup. */
export enum ExtraWinType {
  Undefined = 0,
  Normal = 1,
  BigWin = 2,
  BigWinAndDust = 3,
  MegaWin = 4,
  EpicWin = 5,
  FreeXpBigWin = 6,
  SuperWin = 7,
}
export const ExtraWinTypeTools = enumTools('ExtraWinType', ExtraWinType);
