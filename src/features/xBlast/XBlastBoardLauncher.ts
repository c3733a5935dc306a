import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { SlotBoardGameStageParams, openBoardGameAsync } from '../common/barGames/board/SlotBoardGameStage';
import type { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';

export class XBlastBoardLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);

  async openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken) {
    const { XBlastScreenController } = await import('./board/XBlastScreenController');
    const isUnasked = source !== BlockingActionSource.UserClick;
    const parameters = new SlotBoardGameStageParams(gameId, XBlastScreenController, undefined, isUnasked);
    await openBoardGameAsync(this.popups, parameters, source, token);
  }
}
