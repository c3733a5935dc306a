import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PrizeWheelUiControl } from '../../common/progress/wheel/PrizeWheelUiControl';
import { palaceWheel, palaceWheelJackpotRewardIcon, palaceWheelRewardsInfo } from './PalaceWheel.scene';

export class PalaceWheelUiControl extends ui(PrizeWheelUiControl, palaceWheel, {
  closeWheel: 'closeBtn',
  showRewardInfoClicked: 'infoBtn',
}) {
  /** A wheel that turns cannot be left, since its prize is on the way. */
  override showState(state: 'Spin' | 'Spinning' | 'Collect') {
    super.showState(state);
    this.nodes.closeBtn.postStateMachineEvent(state === 'Spin' ? 'Up' : 'Dis');
  }

  hideInfoButton() {
    this.infoStates_Hide();
  }

  /** The wedge gives its prize away. */
  cleanIcon(index: number) {
    this.nodes.wedges[index]?.removeAllChildren();
  }

  /** The winning wedge stands under the pointer. */
  playWinSectorAnimation(_index: number, token: CancellationToken) {
    return this.winStates_Sector_Async(token);
  }

  async winAnimation(token: CancellationToken) {
    await this.winStates_Win_Async(token);
    this.winStates_Idle();
  }
}

export class PalaceWheelRewardsInfoPopup extends ui(PopupV3Layout, palaceWheelRewardsInfo, {
  closeClicked: 'closeBtn',
}) {}

export class PalaceWheelJackpotRewardIconUiControl extends ui(LayoutElementUiControl, palaceWheelJackpotRewardIcon) {
  setCoinsAmount(amount: number) {
    this.nodes.value.text = TypeExtensions.toShortenedString(amount);
  }
}
