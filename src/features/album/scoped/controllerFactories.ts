import { VudavEzozodPotPopupController } from '../chests/potPopup';
import type { ICollectiblesControllerFactory } from '../screen/CollectiblesScreenManager';
import { VarnicaAscensionAlbumMainPageController, VudavEzozodAlbumMainPageController } from '../screen/mainPage';
import {
  VarnicaAscensionAlbumTopPanelController,
  VudavEzozodAlbumTopPanelController,
} from '../screen/topPanelControllers';

export class VarnicaAscensionCollectiblesControllerFactory implements ICollectiblesControllerFactory {
  readonly topPanel = VarnicaAscensionAlbumTopPanelController;
  readonly mainPage = VarnicaAscensionAlbumMainPageController;
  readonly potPopup = VudavEzozodPotPopupController;
}
export class VudavEzozodCollectiblesControllerFactory implements ICollectiblesControllerFactory {
  readonly topPanel = VudavEzozodAlbumTopPanelController;
  readonly mainPage = VudavEzozodAlbumMainPageController;
  readonly potPopup = VudavEzozodPotPopupController;
}
