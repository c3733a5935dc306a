import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { IExtraPicksService } from '#framework/api/extraPicks/ExtraPicksService';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { BoardGameType } from '#framework/enums/BoardGameType';
import { ExtraPicksGameType } from '#framework/enums/ExtraPicksGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { IBarAccumulationService } from '../../common/barGames/BarAccumulationService';
import { IBoardGameLauncher } from '../../common/barGames/IBoardGameLauncher';
import {
  type IProgressWidgetContentProvider,
  ProgressBasedWidgetController,
  type ProgressWidgetData,
} from '../../common/sidebar/games/ProgressBasedWidgetController';
import { IXBlastAssetsProvider, XBlastGameAssetName } from '../XBlastAssetsProvider';

export class RushWidgetController extends ProgressBasedWidgetController implements IProgressWidgetContentProvider {
  protected readonly boardGameType = BoardGameType.XBlast;
  protected readonly progressWidgetContentProvider: IProgressWidgetContentProvider = this;
  private readonly bars = inject(IBarAccumulationService);
  private readonly picks = inject(IExtraPicksService);
  private readonly assets = this.owns(inject(IXBlastAssetsProvider));
  private readonly launcher = inject(IBoardGameLauncher, FeatureType.BlastGameFeature);

  async getDataAsync(game: BoardGameType, token: CancellationToken): Promise<ProgressWidgetData | undefined> {
    const [gameProgress, totalExtraPicksCount] = await whenAll([
      this.bars.getProgressAsync(game, token),
      this.picks.getPicksTotalAmount(ExtraPicksGameType.XBlast, token),
    ]);
    if (!gameProgress || !(await this.assets.initializeAsync(gameProgress.assetId, token))) return undefined;
    const entry = (name: XBlastGameAssetName) => this.assets.getTextAssetByName(name);
    const assets = {
      widgetProfileImageUrl: entry(XBlastGameAssetName.LOGO),
      toasterLogoImageUrl: entry(XBlastGameAssetName.LOGO),
      mainButtonSmallImageUrl: entry(XBlastGameAssetName.PICK),
      toasterLabelText: entry(XBlastGameAssetName.WIDGET_LABEL),
      toasterFullLabelText: entry(XBlastGameAssetName.WIDGET_FULL_LABEL),
    };
    return { gameProgress, widgetInfo: { totalExtraPicksCount }, assets };
  }
  protected override openBoardAsync(gameId: number) {
    return this.launcher.openAsync(gameId, BlockingActionSource.UserClick, this.disposeToken);
  }
}
