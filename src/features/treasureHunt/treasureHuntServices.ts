import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { barGameArt } from '../common/barGames/art/barGameArt';
import { openBoardGameAsync, SlotBoardGameStageParams } from '../common/barGames/board/SlotBoardGameStage';
import type { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

export class TreasureHuntRemoteAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.TreasureHunt, RemoteAssetsType.UnifiedBenefitIcons];
}

export class TreasureHuntGate extends featureGate({
  all: [FeatureType.TreasureHunt],
  assets: TreasureHuntRemoteAssetsChecker,
}) {}

export class TreasureHuntPanelFactory extends sidePanelFactory(
  TreasureHuntGate,
  async () => (await import('./panel/TreasureHuntProgressPanelController')).TreasureHuntProgressPanelController,
) {}

export class TreasureHuntWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Aria, {
  all: [FeatureType.TreasureHunt],
}) {}

export class TreasureHuntWidgetFactory extends widgetFactory(
  TreasureHuntWidgetEnabledChecker,
  async () => (await import('./panel/TreasureHuntWidgetController')).TreasureHuntWidgetController,
) {}

export class TreasureHuntDynamicResourceProvider extends barGameArt(DynamicAssetKey.TreasureHunt) {}

export class TreasureHuntExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.TreasureHunt,
  feature: 'Treasure Hunt',
}) {}

export class TreasureHuntLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);

  async openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken) {
    const { TreasureHuntMainController } = await import('./board/TreasureHuntMainController');
    const parameters = new SlotBoardGameStageParams(
      gameId,
      TreasureHuntMainController,
      TreasureHuntSubStageClosedEvent,
    );
    await openBoardGameAsync(this.popups, parameters, source, token);
  }
}

/** The game's screen has closed. */
export class TreasureHuntSubStageClosedEvent {}

export enum TreasureHuntPaymentPageReferrer {
  ProgressPanelInMachine,
  OutOfWheelsPopup,
}
/** Asks for the page that sells extra wheels. */
export class ShowTreasureHuntPaymentPageEvent {
  constructor(
    readonly referrer: TreasureHuntPaymentPageReferrer,
    readonly screen: IViewContext | undefined,
  ) {}
}
