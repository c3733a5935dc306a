import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { SlotBoardGameStageParams, openBoardGameAsync } from '../common/barGames/board/SlotBoardGameStage';
import type { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';

export class XBlastBoardLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);

  async openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken) {
    const { XBlastScreenController } = await import('./board/XBlastScreenController');
    await openBoardGameAsync(this.popups, new SlotBoardGameStageParams(gameId, XBlastScreenController), source, token);
  }
}
