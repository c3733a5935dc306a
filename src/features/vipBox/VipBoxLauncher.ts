import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { VipBoxMessagesCountEvent } from '#app/topPanel/topPanelEvents';
import type { IVipBoxLauncher } from '#app/topPanel/topPanelFeatures';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { startTimer } from '#core/tasks/startTimer';
import { guardAsync } from '#core/tasks/tasks';
import { IVipBoxChatController } from './VipBoxChatController';
import { VipBoxGate } from './VipBoxGate';
import { VipBoxMessageListener } from './VipBoxMessageListener';
import { IVipBoxService } from './VipBoxService';

/** Opens the chat for the lobby's buttons, and tells them of unread messages. */
export class VipBoxLauncher implements IVipBoxLauncher {
  private readonly events = inject(IEventAggregator);
  private readonly service = inject(IVipBoxService);
  private readonly chat = inject(IVipBoxChatController);
  private readonly gate = inject(VipBoxGate);
  private readonly overlays = inject(IOverlayController);
  private readonly messages = inject(VipBoxMessageListener);
  private readonly listening = listens(this, on(LobbyStageOnRunEvent, this.refreshAsync));

  constructor() {
    this.chat.unreadMessageCountChanged.add(
      (count) => this.events.sendMessage(new VipBoxMessagesCountEvent(count)),
      this,
    );
  }

  get unreadMessageCount() {
    return this.service.unreadMessageCount;
  }
  async openAsync(token: CancellationToken) {
    if (this.service.isMaintenance) await this.refreshAsync();
    await this.waitForAssetsAsync(token);
    await this.chat.startAsync(token);
    if (this.service.unreadMessageCount)
      await guardAsync(this, 'Could not mark the VIP chat as read', () => this.service.updateHistoryAsync());
  }

  /** Soon after the start the chat's package may still be on its way. */
  private async waitForAssetsAsync(token: CancellationToken) {
    if (this.gate.isFeatureAssetsReady) return;
    using _overlay = this.overlays.showGlobalOverlay({ name: 'VipBox', text: 'Opening the chat', delay: 300 });
    using ending = CancellationTokenSource.createLinkedTokenSource(token);
    using _limit = startTimer(10 * SECOND, () => ending.cancel());
    this.gate.hurry();
    await guardAsync(this, 'The art of the VIP chat did not arrive', () => this.gate.whenReadyAsync(ending.token));
  }
  private async refreshAsync() {
    await this.service.refreshAsync();
    if (this.service.isEnabled) this.messages.subscribe();
  }
}
