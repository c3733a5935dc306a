import { isJsonObject } from '#core/records/FieldPathTools';
import { callGuarded } from './EventDispatcher';
import { parseOrNull } from './HttpRequestStub';
import { excerptOf, log, logRefusal } from './log';
import { shell } from './shell';

const loyaltyCloseMessage = 'GildmarkPopupEvent.close';

/** Who waits for the one answer of a page. */
interface PageWait {
  answer(message: string): void;
  /** The page has gone without one. */
  abandon(): void;
}

type ChainCallback = (data: unknown) => void;

/** The chat's own form of a task. */
class Chain {
  succeeded: ChainCallback | undefined;
  failed: ChainCallback | undefined;

  // oxlint-disable-next-line unicorn/no-thenable -- the chat's library has this form
  then(callback: ChainCallback) {
    this.succeeded = callback;
    return this;
  }

  catchError(callback: ChainCallback) {
    this.failed = callback;
    return this;
  }
}

/** Opens the web pages that the shell shows over the game, one at a time, and routes back what they post. */
export class PageWindows {
  private wait: PageWait | undefined;
  private readonly close = () => {
    shell.__closeWebView();
    this.takeWait()?.abandon();
  };
  private readonly loyaltyPopup = {
    open: (...values: unknown[]) => this.open('public/gild-mark', values),
    close: this.close,
    onDataFromPopupCallback: undefined as ((message: string) => void) | undefined,
  };

  /** Under the names that the libraries of these services have in a web page. */
  readonly globals = {
    weavepass: { Sdk: { authenticate: (options: unknown) => this.authenticate(options) } },
    vip_chat: { Sdk: { open: (settings: unknown) => this.openVipChat(settings), close: this.close } },
    parlix_chat: { Sdk: { openPage: (url: string) => this.openParlixChat(url), close: this.close } },
    VXQ: { GildmarkPopup: this.loyaltyPopup },
  };

  receive(message: unknown) {
    if (typeof message !== 'string') return logRefusal('a page message that is no text', typeof message);
    log('WebApp::message', excerptOf(message));
    const wait = this.takeWait();
    const { onDataFromPopupCallback } = this.loyaltyPopup;
    // Before the listeners, which may open the next page.
    if (wait || message === loyaltyCloseMessage) shell.__closeWebView();
    else if (!onDataFromPopupCallback) logRefusal('a page message that nobody waits for', message);
    callGuarded(onDataFromPopupCallback, message);
    wait?.answer(message);
  }

  private authenticate(options: unknown) {
    return new Promise((resolve, reject) => {
      const answer = (message: string) => {
        const result = readAnswer(message);
        if (isJsonObject(result) && typeof result.access_token === 'string' && result.access_token) resolve(result);
        else reject(result);
      };
      this.open('public/weave-pass', options, { answer, abandon: () => reject({ code: 'USER_CANCELED' }) });
    });
  }

  private openVipChat(settings: unknown) {
    return new Promise((resolve, reject) => {
      const answer = (message: string) => (message === '' ? resolve(message) : reject(message));
      this.open('public/vip_chat', settings, { answer, abandon: () => reject('The page was closed') });
    });
  }

  private openParlixChat(url: string) {
    const chain = new Chain();
    const answer = (message: string) => {
      const result = readAnswer(message);
      if (isJsonObject(result)) callGuarded(result.success === true ? chain.succeeded : chain.failed, result.data);
      else callGuarded(chain.failed, null);
    };
    this.open('public/parlix_chat', url, { answer, abandon: () => callGuarded(chain.failed, null) });
    return chain;
  }

  /** The wait for an older page ends, or it would take this page's message for its answer. */
  private open(path: string, initData: unknown, wait?: PageWait) {
    const initText = JSON.stringify(initData ?? null);
    const older = this.takeWait();
    this.wait = wait;
    shell.__openWebView(path, initText);
    older?.abandon(); // last: who hears of it may open yet another page
  }

  private takeWait() {
    const { wait } = this;
    this.wait = undefined;
    return wait;
  }
}

function readAnswer(message: string): unknown {
  const result = parseOrNull(message);
  if (!isJsonObject(result)) logRefusal('the answer of a page', message);
  return result;
}
