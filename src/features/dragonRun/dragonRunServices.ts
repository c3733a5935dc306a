import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { barGameArt } from '../common/barGames/art/barGameArt';
import { openBoardGameAsync, SlotBoardGameStageParams } from '../common/barGames/board/SlotBoardGameStage';
import type { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

const switches = { all: [FeatureType.DragonRun] };

export class DragonRunGate extends SlotBoardGameFeatureReadyController {
  constructor() {
    super(switches, RemoteAssetsType.DragonRun);
  }
}

export class DragonRunPanelFactory extends sidePanelFactory(
  DragonRunGate,
  async () => (await import('./panel/DragonRunProgressPanelController')).DragonRunProgressPanelController,
) {}

export class DragonRunWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.DragonRun, switches) {}

export class DragonRunWidgetFactory extends widgetFactory(
  DragonRunWidgetEnabledChecker,
  async () => (await import('./panel/DragonRunWidgetController')).DragonRunWidgetController,
) {}

export class DragonRunDynamicResourceProvider extends barGameArt(DynamicAssetKey.DragonRun) {}

export class DragonRunExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.DragonRun,
  feature: 'Dragon Run',
}) {}

/** A game has ended, or its board has closed. */
export class DragonRunGameEndedEvent {}

export class DragonRunLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);

  async openAsync(gameId: number, source: BlockingActionSource, token: CancellationToken) {
    const { DragonRunMainScreenController } = await import('./board/DragonRunMainScreenController');
    const parameters = new SlotBoardGameStageParams(gameId, DragonRunMainScreenController, DragonRunGameEndedEvent);
    await openBoardGameAsync(this.popups, parameters, source, token);
  }
}
