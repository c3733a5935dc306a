import type { IViewContext } from '#app/ui/showing/IViewContext';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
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
