import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

export class DragonRunGate extends SlotBoardGameFeatureReadyController {
  constructor() {
    super({ all: [FeatureType.DragonRun] }, RemoteAssetsType.DragonRun);
  }
}

export class DragonRunPanelFactory extends sidePanelFactory(
  DragonRunGate,
  async () => (await import('./panel/DragonRunProgressPanelController')).DragonRunProgressPanelController,
) {}

/** A game has ended, or its board has closed. */
export class DragonRunGameEndedEvent {}
