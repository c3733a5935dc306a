import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { WidgetUiControlBase } from '../../common/sidebar/WidgetUiControlBase';
import {
  craftingWidget,
  craftingWidgetItem,
  craftingWidgetProgressBar,
  craftingWidgetToaster,
} from './CraftingWidget.scene';

export class CraftingWidgetProgressBarUiControl extends ui(SceneUiControlBase, craftingWidgetProgressBar) {
  show() {
    this.barStates_Show();
  }

  setProgress(progress: number) {
    this.nodes.bar.numeric.value = progress;
  }
}

/** The kitchen's place in the sidebar. */
export class CraftingWidgetUiControl extends ui(WidgetUiControlBase, craftingWidget) {
  readonly checkButtonClicked = new Signal();
  readonly prepareButtonClicked = new Signal();
  readonly progressBarContainer = this.nodes.progressBarContainer;
  private toaster: CraftingWidgetToasterUiControl | undefined;

  /** The buttons of the widget stand on its toaster. */
  takeToaster(toaster: CraftingWidgetToasterUiControl) {
    this.toaster = toaster;
    toaster.checkClicked.add(() => this.checkButtonClicked.emit(), this);
    toaster.prepareClicked.add(() => this.prepareButtonClicked.emit(), this);
  }

  setInitialWidgetState() {
    this.faceStates_Truck();
  }

  showCheckButton() {
    this.toaster?.buttonStates_Check();
  }

  showPrepareButton() {
    this.toaster?.buttonStates_Prepare();
  }

  showBox() {
    this.faceStates_Box();
  }

  showBubble() {
    this.bubbleStates_Show();
  }

  hideBubble() {
    this.bubbleStates_Hide();
  }

  introNeonAsync(token?: CancellationToken) {
    return this.neonStates_IntroNeon_Async(token);
  }

  hideBooster() {
    this.neonStates_Off();
    this.ribbonStates_Off();
  }
}

export class CraftingWidgetToasterUiControl extends ui(SceneUiControlBase, craftingWidgetToaster, {
  checkClicked: 'checkBtn',
  prepareClicked: 'prepareBtn',
}) {}

/** A dish or an ingredient on the toaster. */
export class CraftingWidgetItemUiControl extends ui(LayoutElementUiControl, craftingWidgetItem) {}
