import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { colorOf, type Tint } from '#engine/scene/palette';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { WidgetUiControlBase } from '../../common/sidebar/WidgetUiControlBase';
import { dimNode } from '../screen/PalaceScreenPart';
import * as scenes from './PalaceWidget.scene';

export class PalaceWidgetUiControl extends ui(WidgetUiControlBase, scenes.palaceWidget) {}

/** The stars on the widget. */
export class PalaceSidePanelUiControl extends ui(SceneUiControlBase, scenes.palaceSidePanel) {
  setEnabledPanelMode() {
    this.modeStates_Enabled();
  }

  setDisabledPanelMode() {
    this.modeStates_Disabled();
  }

  /** The least bet that brings stars. */
  setGoldiesMeter(minBet: number) {
    this.nodes.goldiesMeterText.text = TypeExtensions.toShortenedString(minBet);
  }

  setBalance(balance: number) {
    this.nodes.goldiesText.text = String(balance);
  }

  async runAppearingAnimationAsync(token: CancellationToken) {
    await this.appearStates_Appear_Async(token);
  }

  async showGainAsync(gain: number, token: CancellationToken) {
    this.nodes.gainText.text = `+${gain}`;
    await this.gainStates_Gain_Async(token);
    this.gainStates_Idle();
  }

  showMultiplier(multiplier: number) {
    this.nodes.multiplierText.text = `x${multiplier}`;
    this.multiplierStates_Show();
  }

  hideMultiplier() {
    this.multiplierStates_Hide();
  }

  colorMaxedOut() {
    this.colorBalance('quiet');
  }

  colorDoubleGoldies() {
    this.colorBalance('gold');
  }

  colorDefault() {
    this.colorBalance('white');
  }

  /** Spins bring no more stars. */
  goldyDim() {
    dimNode(this.nodes.goldy, true);
  }

  goldyUndim() {
    dimNode(this.nodes.goldy, false);
  }

  private colorBalance(tint: Tint) {
    this.nodes.goldiesText.transformModel.color = colorOf(tint);
  }
}

export class PalaceToasterUiControl extends ui(SceneUiControlBase, scenes.palaceToaster) {}
export class PalaceToasterMainTextUiControl extends ui(LayoutElementUiControl, scenes.palaceToasterMainText) {
  readonly holder = this.nodes.palaceToasterMainTextHolder;

  setText(text: string) {
    this.nodes.mainTxt.text = text;
  }
}
export class PalaceToasterRaiseYourBetUiControl extends ui(LayoutElementUiControl, scenes.palaceToasterRaiseYourBet) {
  setText(text: string) {
    this.nodes.raiseYourBetTxt.text = text;
  }
}
export class PalaceToasterWheelUiControl extends ui(SceneUiControlBase, scenes.palaceToasterWheel) {
  private readonly pattern = this.nodes.leavesText.text;

  showLeaves(balance: number, target: number) {
    this.nodes.leavesBar.numeric.setValues(0, balance, Math.max(1, target));
    this.nodes.leavesText.text = formatComposite(this.pattern, balance, target);
  }
}
export class PalaceToasterEnterButtonUiControl extends ui(SceneUiControlBase, scenes.palaceToasterEnterButton, {
  enterClicked: 'enterBtn',
}) {}
export class PalaceToasterBuyOptionUiControl extends ui(SceneUiControlBase, scenes.palaceToasterBuyOption, {
  buyClicked: 'buyBtn',
}) {}
