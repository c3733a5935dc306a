import type { BarSkin } from '#app/topPanel/barSkins';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { ISkinEntranceUi } from '#machines/framework/screen/stage/SkinableUnitProvider';
import { skinEntrance, skinIcon } from './Skins.scene';

export class SkinIconUiControl extends ui(SceneUiControlBase, skinIcon) {
  showSkin(skin: BarSkin) {
    this.nodes.skin.postStateMachineEvent(skin);
  }
}

export class SkinEntranceUiControl
  extends ui(SceneUiControlBase, skinEntrance, { entranceClicked: 'entranceBtn' })
  implements ISkinEntranceUi
{
  private isAvailable = true;
  private isHidden = false;

  setNotification(text: string) {
    this.nodes.notificationText.text = text;
    this.notification_Show();
  }

  removeNotification() {
    this.notification_Hide();
  }

  setMaintenance(isOn: boolean) {
    if (isOn) this.maintenance_On();
    else this.maintenance_Off();
  }

  /** The button is there while the player can use it. */
  setAvailable(isAvailable: boolean) {
    this.isAvailable = isAvailable;
    this.updateVisibility();
  }

  /** Power play takes the place of the skins. */
  hideSkinSpinUi() {
    this.isHidden = true;
    this.updateVisibility();
  }

  showSkinSpinUi() {
    this.isHidden = false;
    this.updateVisibility();
  }

  private updateVisibility() {
    this.rootNode.visible = this.isAvailable && !this.isHidden;
  }
}
