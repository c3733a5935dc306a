import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { guardAsync } from '#core/tasks/tasks';
import { sidePanelErrorPopup } from './SidePanel.scene';

export class LeftSideInteractivePanelErrorPopup extends ui(PopupV3Layout, sidePanelErrorPopup, {
  okClicked: 'okBtn',
}) {}

export class LeftSideInteractivePanelErrorPopupController extends popup({ view: LeftSideInteractivePanelErrorPopup }) {
  protected override async onStartAsync() {
    this.view.okClicked.add(this.view.dismiss, this.view);
    await guardAsync(this, 'Could not show the error popup of the side panel', () => super.onStartAsync());
  }
}
