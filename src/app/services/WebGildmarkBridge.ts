import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import { Signal } from '#core/signals/Signal';
import { IGameThreadDispatcher } from '#core/tasks/IGameThreadDispatcher';
import { runAndForget } from '#core/tasks/tasks';

interface GildmarkPopup {
  onDataFromPopupCallback?: (message: string) => void;
  open(...values: unknown[]): void;
  close(isConfirmed: boolean): void;
}

/** Reaches the popup of the loyalty programme, which the host shows over the game. */
export class WebGildmarkBridge {
  /** What the popup posts; "GildmarkPopupEvent.close" when it closes. */
  readonly dataReceived = new Signal<[message: string]>();
  private readonly host = inject(ExternalApi);
  private readonly dispatcher = inject(IGameThreadDispatcher);
  private readonly receive = (message: string) => {
    const telling = this.dispatcher.toGameThreadAsync(() => this.dataReceived.emit(message));
    runAndForget(telling, this, 'Could not hand on a message of the loyalty popup');
  };

  /** False where the host has not loaded the programme's script. */
  open(...values: unknown[]): boolean {
    const { popup } = this;
    if (!popup) return false;
    popup.onDataFromPopupCallback = this.receive;
    popup.open(...values);
    return true;
  }

  close(isConfirmed = false) {
    this.popup?.close(isConfirmed);
  }

  dispose() {
    const { popup } = this;
    if (popup?.onDataFromPopupCallback === this.receive) popup.onDataFromPopupCallback = undefined;
    this.dataReceived.clear();
  }

  private get popup() {
    return this.host.findObject('VXQ.GildmarkPopup') as GildmarkPopup | undefined;
  }
}
export { WebGildmarkBridge as IGildmarkWebBridge };
