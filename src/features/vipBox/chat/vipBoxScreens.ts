import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { ObsoletePopupLayout } from '#app/ui/popups/ObsoletePopupLayout';
import { vipBoxMaxCharactersBlob, vipBoxUnderMaintenancePopup } from './VipBoxChat.scene';

/** Tells that the message is too long. */
export class VipBoxMaxCharactersBlob extends ui(SceneUiControlBase, vipBoxMaxCharactersBlob) {}

export class VipBoxUnderMaintenancePopup extends ui(ObsoletePopupLayout, vipBoxUnderMaintenancePopup) {
  override initializeComponents() {
    this.nodes.okBtn.clicked.add(this.dismiss, this);
  }
}
