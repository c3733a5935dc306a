import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ScreenUiControlBase } from '#app/ui/controls/ScreenUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { testItem, testPopup, testScreen } from './ui.scene';

/** The screen of the stage on which headless tests play. */
export class TestScreen extends ui(ScreenUiControlBase, testScreen) {}

/** Closes with "ok" at its button. */
export class TestPopup extends ui(PopupV3Layout<string>, testPopup) {
  override initializeComponents() {
    this.nodes.okBtn.clicked.add(() => this.close('ok'), this);
  }
}

export class TestItem extends ui(SceneUiControlBase, testItem) {}
