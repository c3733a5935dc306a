import { type Browser, Platform, WebViewTools } from './WebViewTools';

interface MessageHandler {
  postMessage(message: unknown): void;
}

/** The two ways in which a page window reaches the shell. */
interface PageGlobals extends Browser {
  readonly WebApp: { getInitData(): string; postMessage(text: string): void };
  readonly webkit?: {
    readonly messageHandlers?: Partial<Record<'getInitData' | 'postMessageListener', MessageHandler>>;
  };
}

/** The form of a task in the libraries of the sign-in and the chat. */
export interface Chain {
  then(succeeded: (result: unknown) => void): Chain;
  catchError(failed: (result: unknown) => void): Chain;
}

const startDelay = 10;
const page = globalThis as unknown as PageGlobals;

/** A web page that the shell shows over the game: it gets a text to start with, and posts back its result. */
export abstract class PopupPage {
  protected abstract readonly name: string;
  /** In milliseconds; none posts at once. */
  protected readonly postDelay: number | undefined = 50;
  private readonly isIos = WebViewTools.getPlatform(page) === Platform.iOS;
  private isStarted = false;

  start() {
    const doNothing = () => {};
    Object.assign(page, {
      // The services' libraries call these in the game's own web page.
      displayFlashScreenshot: doNothing,
      hideFlashScreenshot: doNothing,
      activateTab: doNothing,
      onGetInitDataResponse: (data: string) =>
        void setTimeout(() => this.runOnce(data, 'onGetInitDataResponse()'), startDelay),
    });
    if (!this.isIos) return this.runOnce(page.WebApp.getInitData(), 'WebApp.getInitData()');
    const handler = page.webkit?.messageHandlers?.getInitData;
    if (handler) handler.postMessage({});
    else this.fail(this.missingHandlersText);
  }

  /** `source` is the way that the text came. */
  protected abstract run(initText: string, source: string): void;

  protected fail(text: string) {
    this.post(text);
  }

  /** A text as it is, anything else as its JSON text. */
  protected post(result: unknown) {
    const text = typeof result === 'string' ? result : JSON.stringify(result ?? null);
    if (this.postDelay === undefined) this.send(text);
    else setTimeout(() => this.send(text), this.postDelay);
  }

  private get missingHandlersText() {
    return `ERROR - Could not find webkit.messageHandlers in ${this.name}!`;
  }

  private runOnce(initText: string, source: string) {
    if (this.isStarted) return;
    this.isStarted = true;
    this.run(initText, source);
  }

  private send(text: string) {
    const receiver = this.isIos ? page.webkit?.messageHandlers?.postMessageListener : page.WebApp;
    if (receiver) receiver.postMessage(text);
    else console.error(this.missingHandlersText);
  }
}
