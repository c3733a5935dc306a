import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { formatComposite } from '#engine/text/numericPattern';
import type { GoddessWheelBonusResult } from '../common/GoddessWheelBonusResult';
import { goddessWheelPopup, goddessWheelWedge } from './GoddessWheel.scene';

const clicks = { spinClicked: 'spinBtn', collectClicked: 'collectBtn', closeClicked: 'closeBtn' } as const;

export class GoddessWheelUiControl extends ui(PopupV3Layout<GoddessWheelBonusResult>, goddessWheelPopup, clicks) {
  setSkin(name: string) {
    this.nodes.skinText.text = formatComposite(this.nodes.skinText.text, name);
  }
  showState(state: 'Spin' | 'Spinning' | 'Collect') {
    this.nodes.wheelStates.postStateMachineEvent(state);
    this.nodes.spinBtn.postStateMachineEvent(state === 'Spin' ? 'Up' : 'Dis');
    this.nodes.closeBtn.visible = state === 'Spin';
  }
}

export class GoddessWheelWedgeUiControl extends ui(SceneUiControlBase, goddessWheelWedge) {
  initialize(name: string) {
    this.nodes.nameText.text = name;
    this.nodes.kinds.postStateMachineEvent(name === 'Coins' ? 'Coins' : 'Boost');
  }
}
