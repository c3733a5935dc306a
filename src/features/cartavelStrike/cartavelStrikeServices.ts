import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { CartavelStrikeOpenType } from '#framework/enums/CartavelStrikeOpenType';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { barGameArt } from '../common/barGames/art/barGameArt';
import { openBoardGameAsync } from '../common/barGames/board/SlotBoardGameStage';
import type { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';
import { CartavelStrikeOpenFeatureClickedEvent, CartavelStrikeOpenFeatureEvent } from './cartavelStrikeMessages';
import { CartavelStrikeSubStageParams } from './cartavelStrikeModels';

const switches = { all: [FeatureType.CartavelStrike] };

export class CartavelStrikeGate extends SlotBoardGameFeatureReadyController {
  constructor() {
    super(switches, RemoteAssetsType.CartavelStrike);
  }
}
export class CartavelStrikePanelFactory extends sidePanelFactory(
  CartavelStrikeGate,
  async () => (await import('./panel/CartavelStrikeProgressPanelController')).CartavelStrikeProgressPanelController,
) {}

export class CartavelStrikeWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Cartavel, switches) {}
export class CartavelStrikeWidgetFactory extends widgetFactory(
  CartavelStrikeWidgetEnabledChecker,
  async () => (await import('./widget/CartavelStrikeWidgetController')).CartavelStrikeWidgetController,
) {}
export class CartavelStrikeArt extends barGameArt(DynamicAssetKey.CartavelStrike) {}

export class CartavelStrikeExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.CartavelStrike,
  feature: 'Cartavel Strike',
  title: 'Error',
  text: 'Cartavel Strike is currently unavailable.',
}) {}

/** Opens the game for the panel, the widget and whoever sends a message. */
export class CartavelStrikeLauncher implements IBoardGameLauncher {
  private readonly popups = inject(IPopupQueue);
  private readonly listening = listens(
    this,
    on(CartavelStrikeOpenFeatureEvent, ({ openType }) => this.openGameAsync(openType, BlockingActionSource.AsyncPopup)),
    on(CartavelStrikeOpenFeatureClickedEvent, ({ openType }) =>
      this.openGameAsync(openType, BlockingActionSource.UserClick),
    ),
  );

  openAsync(_gameId: number, source: BlockingActionSource, token: CancellationToken) {
    return this.openGameAsync(CartavelStrikeOpenType.Board, source, token);
  }

  private async openGameAsync(
    openType: CartavelStrikeOpenType,
    source: BlockingActionSource,
    token = CancellationToken.NONE,
  ) {
    const { CartavelStrikeGameController } = await import('./board/CartavelStrikeGameController');
    const parameters = new CartavelStrikeSubStageParams(CartavelStrikeGameController, openType);
    await openBoardGameAsync(this.popups, parameters, source, token);
  }
}
