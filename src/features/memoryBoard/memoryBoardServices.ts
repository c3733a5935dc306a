import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import { CancellationToken } from '#core/tasks/CancellationToken';
import type { MemoryBoardGameInfoDto } from '#framework/api/boardGames/memoryBoardRecords';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

const { RozudevOzederizSetMatchFeature, XmasSetMatchFeature } = FeatureType;

/** Tells which theme of the game is on. */
export class MemoryBoardGameFeatureChecker {
  private readonly featuresChecker = inject(IFeaturesChecker);

  getCurrentFeatureType() {
    return this.featuresChecker.isEnabled(XmasSetMatchFeature) ? XmasSetMatchFeature : RozudevOzederizSetMatchFeature;
  }

  getRemoteAssetsType() {
    return this.getCurrentFeatureType() === XmasSetMatchFeature
      ? RemoteAssetsType.RidoVozud
      : RemoteAssetsType.RozudevOzederiz;
  }

  isPaymentPageAvailable() {
    return !this.featuresChecker.isEnabled(FeatureType.BoardGameMaintenance);
  }
}
export { MemoryBoardGameFeatureChecker as IMemoryBoardGameFeatureChecker };

export class MemoryBoardGameFeatureReadyController extends SlotBoardGameFeatureReadyController {
  private readonly memoryBoardGameFeatureChecker = inject(MemoryBoardGameFeatureChecker);

  constructor() {
    super({ any: [RozudevOzederizSetMatchFeature, XmasSetMatchFeature] });
  }

  protected override get packages() {
    return [this.memoryBoardGameFeatureChecker.getRemoteAssetsType(), RemoteAssetsType.UnifiedBenefitIcons];
  }
}

export class MemoryBoardGamePanelFactory extends sidePanelFactory(
  MemoryBoardGameFeatureReadyController,
  async () => (await import('./panel/MemoryBoardGameProgressPanelController')).MemoryBoardGameProgressPanelController,
) {}

export class MemoryGameWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.MemoryGame, {
  any: [RozudevOzederizSetMatchFeature, XmasSetMatchFeature],
}) {}

export class MemoryGameWidgetFactory extends widgetFactory(
  MemoryGameWidgetEnabledChecker,
  async () => (await import('./panel/MemoryGameWidgetController')).MemoryGameWidgetController,
) {}

export interface IMemoryBoardGameWalkthroughAvailability {
  /** Whether the walkthrough is due for that game. */
  tutorialAvailableAsync(info: MemoryBoardGameInfoDto): Promise<boolean>;
}
export const IMemoryBoardGameWalkthroughAvailability = service<IMemoryBoardGameWalkthroughAvailability>(
  'IMemoryBoardGameWalkthroughAvailability',
);

/** Counts the spins after which the board opens by itself. */
export interface IMemoryBoardGameSpinManager {
  readonly forceOpen: Signal;
  /** A spin went by that could not move the full bar, so the panel shows that it has seen it. */
  readonly showFakeAnim: Signal;
  /** Begins to count anew. */
  initializeAsync(): Promise<void>;
}
export const IMemoryBoardGameSpinManager = service<IMemoryBoardGameSpinManager>('IMemoryBoardGameSpinManager');

/** Opens the board of that game with its walkthrough. */
export class MemoryBoardGameOpenEvent {
  constructor(
    readonly gameId: number,
    /** Is cancelled when the sender has gone and the board shall no longer open. */
    readonly token = CancellationToken.NONE,
  ) {}
}
/** The board has closed. */
export class MemoryBoardGameCloseEvent {}

export enum MemoryBoardGameProgressPanelTooltipType {
  Default,
  Bet,
  GettingMore,
}
