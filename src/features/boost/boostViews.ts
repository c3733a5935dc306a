import type { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SidePanelTabButtonUiControl } from '../common/boost/SidePanelTabButtonUiControl';
import type { BuyProductResultBase } from '../common/payments/pages/purchaseRecords';
import * as scenes from './Boost.scene';

export class BoostIconUiControl extends ui(SceneUiControlBase, scenes.boostIcon) {}
export class BuyBoostPopupUiControl extends ui(PopupV3Layout<BuyProductResultBase>, scenes.buyBoostPopup, {
  buyClicked: 'buyBtn',
  infoClicked: 'infoBtn',
  closeClicked: 'closeBtn',
}) {}
export class BoostModeTutorialUiControl extends ui(PopupV3Layout, scenes.boostModeTutorial) {}
export class BoostModeTutorialPage extends ui(SceneUiControlBase, scenes.boostModeTutorialPage) {}

export async function createBoostTabButtonAsync(controls: IUiControlFactory, token: CancellationToken) {
  const button = await controls.createAndInitializeAsync(SidePanelTabButtonUiControl, { token });
  try {
    button.setButtonText('Boost');
    await controls.createAndInitializeAsync(BoostIconUiControl, { parent: button.iconHolder, token });
    return button;
  } catch (error) {
    button.dispose();
    throw error;
  }
}
