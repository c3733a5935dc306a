import { OpenHighLimitRoomEvent } from '#app/lobby/lobbyEvents';
import { ui } from '#app/ui/controls/ui';
import { FeatureType } from '#framework/enums/FeatureType';
import { BottomPanelTabButtonUiControl } from '../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../common/bottomPanel/TabButtonControllerBase';
import { HighLimitRoomGate } from './HighLimitRoomGate';
import { highLimitRoomTabButton } from './HighLimitRoomTabButton.scene';

export class HighLimitRoomTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, highLimitRoomTabButton) {}

export class HighLimitRoomTabButtonController extends tabButton({
  view: HighLimitRoomTabButtonUiControl,
  gate: HighLimitRoomGate,
}) {
  private get isLocked() {
    return this.featuresChecker.isEnabled(FeatureType.HighLimitRoomLocked);
  }

  protected override async setButtonStateAsync() {
    if (this.isLocked) this.setLockedState();
    else this.view.setStateReady();
  }
  protected onTabButtonClicked() {
    if (!this.isLocked) this.events.sendMessage(new OpenHighLimitRoomEvent());
  }
}
