import { IStageManager } from '#app/stages/IStageManager';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { Signal } from '#core/signals/Signal';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { guardAsync, runAndForget } from '#core/tasks/tasks';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { RemoteAssetsSilentMode } from '#framework/enums/RemoteAssetsSilentMode';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import type { VipBoxChatScreen } from './chat/VipBoxChatScreen';
import { type VipBoxMessage, VipBoxMessageOwner, VipBoxMessageStatus } from './vipBoxModels';
import { IVipBoxService } from './VipBoxService';

const loadScreens = async () => {
  const [chat, others] = await Promise.all([import('./chat/VipBoxChatScreen'), import('./chat/vipBoxScreens')]);
  return { ...chat, ...others };
};

/** Opens the chat, and keeps its screen in step with the service. */
export class VipBoxChatController {
  readonly unreadMessageCountChanged = new Signal<[count: number]>();
  private readonly getStages = inject.lazy(IStageManager);
  private readonly remoteAssets = inject(IRemoteAssetsCommander);
  private readonly uiControlFactory = inject(IUiControlFactory);
  private readonly vipBoxService = inject(IVipBoxService);
  private readonly display = new AsyncSemaphore();
  private readonly relay = this.vipBoxService.unreadMessageCountChanged.add(
    (count) => this.unreadMessageCountChanged.emit(count),
    this,
  );

  /** Resolves when the player has closed the chat, or the popup that tells of its maintenance. */
  async startAsync(token = CancellationToken.NONE) {
    await guardAsync(this, 'Could not open the VIP chat', async () => {
      if (!(await this.remoteAssets.isAvailable(RemoteAssetsType.Chat, RemoteAssetsSilentMode.None))) return;
      const { VipBoxChatScreen, VipBoxUnderMaintenancePopup } = await loadScreens();
      const { screen: stageScreen } = this.getStages().currentStage;
      if (this.vipBoxService.isMaintenance) {
        using popup = await this.uiControlFactory.createAndInitializeAsync(VipBoxUnderMaintenancePopup, { token });
        await stageScreen?.showModalPopupV3Async(popup, token);
        return;
      }
      using screen = await this.uiControlFactory.createAndInitializeAsync(VipBoxChatScreen, { token });
      using _ = this.connect(screen, token);
      await stageScreen?.showModalPopupV3Async(screen, token);
    });
  }

  dispose() {
    this.relay.dispose();
    this.unreadMessageCountChanged.clear();
  }

  /** Until the handle is disposed, the screen shows what the service tells. */
  private connect(screen: VipBoxChatScreen, token: CancellationToken) {
    const closing = new DisposableStore();
    const ending = CancellationTokenSource.createLinkedTokenSource(token);
    closing.add({ dispose: () => ending.cancel() });
    const filling = this.afterInitializeScreenAsync(screen, closing, ending.token);
    runAndForget(filling, this, 'Could not read the VIP chat');
    return closing;
  }

  private async afterInitializeScreenAsync(
    screen: VipBoxChatScreen,
    closing: DisposableStore,
    token: CancellationToken,
  ) {
    const { vipBoxService: service } = this;
    closing.add(screen.sendMessageBtnClicked.add((text) => service.sendMessageAsync(text), this, 'A message failed'));
    closing.add(service.managerUpdated.add((manager) => screen.showManager(manager), this));
    await guardAsync(this, 'Could not read who the VIP manager is', () => service.getManagerAsync());
    await service.updateHistoryAsync();
    token.throwIfCancellationRequested();
    const queue = [...service.messages];
    closing.add(service.newMessagesReceived.add((messages) => this.setMessagesAsync(screen, messages, token), this));
    closing.add(
      service.messageStatusUpdated.add(async (localId, { id = '', text = '', status }) => {
        using _ = await this.display.lockAsync(token); // The message itself may still be waiting to be shown.
        screen.updateMessage(localId, id, text, status === VipBoxMessageStatus.Failed);
      }, this),
    );
    await this.setMessagesAsync(screen, queue, token);
  }

  private async setMessagesAsync(
    screen: VipBoxChatScreen,
    messages: readonly VipBoxMessage[],
    token: CancellationToken,
  ) {
    using _ = await this.display.lockAsync(token);
    for (const message of messages) await this.setMessageAsync(screen, message);
  }

  private async setMessageAsync(screen: VipBoxChatScreen, { id = '', text = '', owner, status }: VipBoxMessage) {
    const { VipBoxMessageType } = await loadScreens();
    if (screen.isDisposed) return;
    const ofUser = status === VipBoxMessageStatus.Failed ? VipBoxMessageType.NotDelivered : VipBoxMessageType.User;
    const type = owner === VipBoxMessageOwner.Manager ? VipBoxMessageType.Manager : ofUser;
    await screen.addChatMessageAsync(id, text, type);
  }
}
export { VipBoxChatController as IVipBoxChatController };
