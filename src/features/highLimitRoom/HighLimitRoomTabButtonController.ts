import { OpenHighLimitRoomEvent } from '#app/lobby/lobbyEvents';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { RoomType } from '#framework/enums/RoomType';
import { IVezavManager } from '#framework/services/lobby/VezavManager';
import { BottomPanelTabButtonUiControl } from '../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../common/bottomPanel/TabButtonControllerBase';
import { HighLimitRoomGate } from './HighLimitRoomGate';
import { highLimitRoomTabButton } from './HighLimitRoomTabButton.scene';

export class HighLimitRoomTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, highLimitRoomTabButton) {}

export class HighLimitRoomTabButtonController extends tabButton({
  view: HighLimitRoomTabButtonUiControl,
  gate: HighLimitRoomGate,
}) {
  private readonly vezavManager = inject(IVezavManager);

  private get isLocked() {
    const isEmpty = !this.vezavManager.games.some(({ roomType }) => roomType === RoomType.HighLimit);
    return isEmpty || this.featuresChecker.isEnabled(FeatureType.HighLimitRoomLocked);
  }

  protected override async setButtonStateAsync() {
    if (this.isLocked) this.setLockedState();
    else this.view.setStateReady();
  }
  protected onTabButtonClicked() {
    if (!this.isLocked) this.events.sendMessage(new OpenHighLimitRoomEvent());
  }
}
