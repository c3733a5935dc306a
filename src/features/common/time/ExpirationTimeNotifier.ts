import { Signal } from '#core/signals/Signal';

/** Tells the views of a deal when it expires. */
export class ExpirationTimeNotifier {
  readonly updateTime = new Signal<[expirationTime: Date]>();

  updateDealTime(time: Date) {
    this.updateTime.emit(time);
  }
}
