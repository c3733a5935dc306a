import type { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { SlotBoardGameStageParams, openBoardGameAsync } from '../common/barGames/board/SlotBoardGameStage';

/** Loads the board's code, queues the board, and resolves when it has closed. */
export async function openXBlastAsync(
  popups: IPopupQueue,
  gameId: number,
  source: BlockingActionSource,
  token: CancellationToken,
) {
  const { XBlastScreenController } = await import('./board/XBlastScreenController');
  await openBoardGameAsync(popups, new SlotBoardGameStageParams(gameId, XBlastScreenController), source, token);
}
