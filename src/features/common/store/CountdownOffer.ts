import { Signal } from '#core/signals/Signal';
import type { PersonalOfferModel } from '#framework/api/offers/PersonalOfferModel';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';

/** Tells when an offer ends. Make it with `inject.factory(CountdownOffer)`. */
export class CountdownOffer {
  readonly countdownComplete = new Signal();
  isDisposed = false;
  private readonly countdown = new CountdownWrapper();

  constructor(readonly offer: PersonalOfferModel) {
    this.countdown.initialize(undefined, offer.endTime ?? 0, () => this.countdownComplete.emit());
  }

  dispose() {
    this.isDisposed = true;
    this.countdown.dispose();
    this.countdownComplete.clear();
  }
}
