import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { superWinIndicator } from './SuperWinIndicator.scene';

export class SuperWinIndicatorUiControl extends ui(SceneUiControlBase, superWinIndicator, { markClicked: 'markBtn' }) {
  override initializeComponents() {
    this.markClicked.add(this.tellMeaning, this);
  }

  private tellMeaning() {
    this.about_Hide();
    this.about_Show();
  }
}
