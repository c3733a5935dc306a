import { PopupPage } from './PopupPage';

interface ChatSettings {
  readonly chatUrl: string;
  readonly hostUrl: string;
  readonly timerPeriod: number;
}

declare const vip_chat: {
  readonly ChatService: new (settings: ChatSettings & { getSessionToken(): string }) => {
    initialize(): Promise<void>;
    open(): Promise<void>;
  };
};

class VipChatPage extends PopupPage {
  protected readonly name = 'vip_chat';

  protected run(initText: string) {
    this.openAsync(initText).then(
      () => this.post(''),
      (error: unknown) =>
        this.fail(`Exception thrown when attempting to initialize or open vip chat page: ${String(error)}`),
    );
  }

  private async openAsync(initText: string) {
    const { chatUrl, hostUrl, timerPeriod, authToken } = JSON.parse(initText) as ChatSettings & { authToken: string };
    const chat = new vip_chat.ChatService({ chatUrl, hostUrl, timerPeriod, getSessionToken: () => authToken });
    await chat.initialize();
    await chat.open();
  }
}

new VipChatPage().start();
