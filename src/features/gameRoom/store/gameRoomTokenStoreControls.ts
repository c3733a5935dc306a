import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { gameRoomTokenStore, gameRoomTokenStoreItem } from './GameRoomTokenStore.scene';

export class GameRoomTokenStorePopup extends ui(PopupV3Layout<PurchasePopupResult>, gameRoomTokenStore, {
  closeClicked: 'closeButton',
}) {
  override readonly defaultResult = PurchasePopupResult.UserCanceled;

  showOutOfToken() {
    this.tokenStates_OutOfToken();
  }
}

export class GameRoomTokenStoreItemUiControl extends ui(SceneUiControlBase, gameRoomTokenStoreItem, {
  buyClicked: 'buyBtn',
  moreClicked: 'moreBtn',
}) {
  private isMoreOpen = false;

  /** What comes with the tokens is explained at a press. */
  letExplain() {
    this.moreStates_Closed();
    this.moreClicked.add(() => {
      this.isMoreOpen = !this.isMoreOpen;
      if (this.isMoreOpen) this.moreStates_Open();
      else this.moreStates_Closed();
    }, this);
  }
}
