import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Game } from '#engine/scene/Game';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsTypeTools } from '#framework/enums/RemoteAssetsType';
import { SlotBoardGameStageParams, openBoardGameAsync } from '../common/barGames/board/SlotBoardGameStage';
import { fetchBoardArt } from '../common/barGames/board/themedControls';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import {
  IMemoryBoardGameFeatureChecker,
  MemoryBoardGameCloseEvent,
  MemoryBoardGameOpenEvent,
} from './memoryBoardServices';

export class MemoryBoardGameLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);
  private readonly game = inject(Game);
  private readonly features = inject(IMemoryBoardGameFeatureChecker);

  async openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken) {
    const theme = RemoteAssetsTypeTools.toText(this.features.getRemoteAssetsType());
    fetchBoardArt(this.game, theme, ['Preloader', 'MemoryBoardGameBoard']);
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
