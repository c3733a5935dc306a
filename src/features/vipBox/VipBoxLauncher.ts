import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { VipBoxMessagesCountEvent } from '#app/topPanel/topPanelEvents';
import type { IVipBoxLauncher } from '#app/topPanel/topPanelFeatures';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { artWaiter } from '../common/popups/artWaiter';
import { IVipBoxChatController } from './VipBoxChatController';
import { VipBoxGate } from './VipBoxGate';
import { VipBoxMessageListener } from './VipBoxMessageListener';
import { IVipBoxService } from './VipBoxService';

/** Opens the chat for the lobby's buttons, and tells them of unread messages. */
export class VipBoxLauncher implements IVipBoxLauncher {
  private readonly events = inject(IEventAggregator);
  private readonly service = inject(IVipBoxService);
  private readonly chat = inject(IVipBoxChatController);
  private readonly isArtThereAsync = artWaiter(inject(VipBoxGate));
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
    if (!(await this.isArtThereAsync())) return;
    await this.chat.startAsync(token);
    if (this.service.unreadMessageCount) await this.service.updateHistoryAsync();
  }

  private async refreshAsync() {
    await this.service.refreshAsync();
    if (this.service.isEnabled) this.messages.subscribe();
  }
}
