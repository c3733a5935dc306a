import { Signal } from '#core/signals/Signal';

/** The text that a debug view shows of the social jackpots. */
export class SocialJackpotLogger {
  readonly logUpdated = new Signal();
  messages = '';

  /** Records nothing, so that a long session does not pile up text. */
  log(_message: string) {}
}
