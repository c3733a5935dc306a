import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { MemoryBoardGameInfoDto } from '#framework/api/boardGames/memoryBoardRecords';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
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

export interface IMemoryBoardGameWalkthroughAvailability {
  /** Whether the walkthrough is due for that game. */
  tutorialAvailableAsync(info: MemoryBoardGameInfoDto): Promise<boolean>;
}
// Unprovided: the board of the memory game is still to come.
export const IMemoryBoardGameWalkthroughAvailability = service<IMemoryBoardGameWalkthroughAvailability>(
  'IMemoryBoardGameWalkthroughAvailability',
);

/** Counts the spins after which the board opens by itself. */
export interface IMemoryBoardGameSpinManager {
  readonly forceOpen: Signal;
  initializeAsync(): Promise<void>;
}
// Unprovided: the board of the memory game is still to come.
export const IMemoryBoardGameSpinManager = service<IMemoryBoardGameSpinManager>('IMemoryBoardGameSpinManager');

/** Opens the board of that game with its walkthrough. */
export class MemoryBoardGameOpenEvent {
  constructor(readonly gameId: number) {}
}
/** The board has closed. */
export class MemoryBoardGameCloseEvent {}

export enum MemoryBoardGameProgressPanelTooltipType {
  Default,
  Bet,
  GettingMore,
}
