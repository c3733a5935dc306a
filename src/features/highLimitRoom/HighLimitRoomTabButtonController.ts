import { OpenHighLimitRoomEvent } from '#app/lobby/lobbyEvents';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { FeatureType } from '#framework/enums/FeatureType';
import { RoomType } from '#framework/enums/RoomType';
import { IVezavManager } from '#framework/services/lobby/VezavManager';
import { BottomPanelTabButtonUiControl } from '../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../common/bottomPanel/TabButtonControllerBase';
import { HighLimitRoomGate } from './HighLimitRoomGate';
import { highLimitRoomTabButton } from './HighLimitRoomTabButton.scene';
import { IHighLimitRoomTooltipEligibilityProvider } from './HighLimitRoomTooltipEligibilityProvider';

export class HighLimitRoomTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, highLimitRoomTabButton) {}

export class HighLimitRoomTabButtonController extends tabButton({
  view: HighLimitRoomTabButtonUiControl,
  gate: HighLimitRoomGate,
}) {
  private readonly vezavManager = inject(IVezavManager);
  private readonly tooltipEligibility = inject(IHighLimitRoomTooltipEligibilityProvider);

  private get isLocked() {
    const isEmpty = !this.vezavManager.games.some(({ roomType }) => roomType === RoomType.HighLimit);
    return isEmpty || this.featuresChecker.isEnabled(FeatureType.HighLimitRoomLocked);
  }

  protected override get lockedText() {
    return this.tooltipEligibility.isEligible ? 'High rollers get in first' : undefined;
  }

  protected override async setButtonStateAsync(token: CancellationToken) {
    if (!this.isLocked) return this.view.setStateReady();
    this.setLockedState();
    await guardAsync(this, 'Could not read who may see the tooltip', () =>
      this.tooltipEligibility.updateEligibilityAsync(token),
    );
  }

  protected onTabButtonClicked() {
    if (!this.isLocked) this.events.sendMessage(new OpenHighLimitRoomEvent());
  }
}
