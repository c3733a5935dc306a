import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { GoddessWheelBonusResult } from '../common/GoddessWheelBonusResult';
import { goddessWheelPopup, goddessWheelWedge } from './GoddessWheel.scene';
import type { GoddessWheelSkin } from './GoddessWheelSkinResolver';

const clicks = { spinClicked: 'spinBtn', collectClicked: 'collectBtn', closeClicked: 'closeBtn' } as const;

export class GoddessWheelUiControl extends ui(PopupV3Layout<GoddessWheelBonusResult>, goddessWheelPopup, clicks) {
  /** The art looks like the album's skin, whose name tells a player nothing. */
  setSkin(skin: GoddessWheelSkin | undefined) {
    if (skin) this.nodes.skinStates.postStateMachineEvent(skin);
  }

  /** What the wheel has drawn, in words. */
  setPrize(words: string) {
    this.nodes.prizeText.text = words;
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
