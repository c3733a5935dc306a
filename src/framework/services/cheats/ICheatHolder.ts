import { service } from '#core/di/service';
import type { ScfCheatInfo } from './cheatRecords';

/** The server cheats that the developer tools hold for the open machine. Players have none, so it is optional. */
export interface ICheatHolder {
  getCheats(): readonly ScfCheatInfo[];
}
export const ICheatHolder = service<ICheatHolder>('ICheatHolder');
