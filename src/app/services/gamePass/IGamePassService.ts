import { service } from '#core/di/service';
import type { GamePassUserStateModel } from './GamePassUserStateModel';

export interface IGamePassService {
  /** `gameId` is the text of a `GamePassGameType`. A read that fails is logged and returns nothing. */
  getUserStateAsync(gameId: string, version?: string): Promise<GamePassUserStateModel | undefined>;
}
export const IGamePassService = service<IGamePassService>('IGamePassService');
