import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { ZazoPopupScreenResult } from '../../../common/cashback/zazoRecords';
import { MessagePopup, messagePopup } from '../../../common/popups/MessagePopup';
import { howToPlay } from '../../../common/tutorials/HowToPlayPopup';
import { zazoAreYouSure, zazoPopupScreen, zazoTutorial, zazoWheelWedge } from './ZazoPopups.scene';

export class ZazoPopupScreenUiControl extends ui(PopupV3Layout<ZazoPopupScreenResult | undefined>, zazoPopupScreen, {
  closeButtonClicked: 'closeBtn',
  infoButtonClicked: 'infoBtn',
}) {
  readonly navigatedBack = new Signal();

  override onNavigateBack() {
    this.navigatedBack.emit();
  }
}

export class ZazoWheelWedgeUiControl extends ui(SceneUiControlBase, zazoWheelWedge) {
  setAmount(amount: number | undefined) {
    if (amount === undefined) return this.wedge_Empty();
    this.nodes.amountText.text = TypeExtensions.toShortenedString(amount);
    this.wedge_Filled();
  }
}

class ZazoTutorialUiControl extends ui(PopupV3Layout, zazoTutorial) {}
export class ZazoTutorialController extends howToPlay({ view: ZazoTutorialUiControl, pages: 3 }) {}

class ZazoAreYouSurePopup extends ui(MessagePopup, zazoAreYouSure) {}
/** Its result is 'exitBtn' when the player leaves. */
export class ZazoAreYouSurePopupController extends messagePopup({ view: ZazoAreYouSurePopup }) {}
