import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { FeatureType } from '#framework/enums/FeatureType';
import { SlotBoardGameStageParams, openBoardGameAsync } from '../common/barGames/board/SlotBoardGameStage';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { MemoryBoardGameCloseEvent, MemoryBoardGameOpenEvent } from './memoryBoardServices';

export class MemoryBoardGameLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);

  async openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken) {
    const { MemoryBoardGameController } = await import('./board/MemoryBoardGameController');
    const parameters = new SlotBoardGameStageParams(gameId, MemoryBoardGameController, MemoryBoardGameCloseEvent);
    await openBoardGameAsync(this.popups, parameters, source, token);
  }
}

/** Opens the board when its walkthrough is due. */
export class MemoryBoardGameOpener {
  private readonly launcher = inject(IBoardGameLauncher, FeatureType.RozudevOzederizSetMatchFeature);
  readonly listening = listens(this, on(MemoryBoardGameOpenEvent, this.openAsync, 'Could not open the memory board'));

  private async openAsync({ gameId, token }: MemoryBoardGameOpenEvent) {
    await this.launcher.openAsync(gameId, BlockingActionSource.AsyncPopup, token);
  }
}
