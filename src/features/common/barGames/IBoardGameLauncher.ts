import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';

/** Opens the board of a game. Each game registers its own, with its `FeatureType` as the key. */
export interface IBoardGameLauncher {
  /** Loads the board's code, queues the board, and resolves when it has closed. */
  openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken): Promise<void>;
}
export const IBoardGameLauncher = service<IBoardGameLauncher>('IBoardGameLauncher');
