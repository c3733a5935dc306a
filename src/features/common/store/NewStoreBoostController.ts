import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import type { NewStoreBoostSwitchUiControl } from './NewStoreBoostSwitchUiControl';

/** Drives the boost switch of a page that sells coins. */
export class NewStoreBoostController {
  readonly updateBoostState = new Signal();
  private readonly prices = inject(ICurrencyRenderingStrategy);
  private view: NewStoreBoostSwitchUiControl | undefined;
  private priceDelta = 0;
  private isOffered = false;

  get boostStateOn() {
    return this.isOffered && !!this.view?.isOn;
  }

  initialize(view: NewStoreBoostSwitchUiControl) {
    this.view = view;
    view.clicked.add(this.toggle, this);
    this.show();
  }

  setBoostPriceDelta(delta: number, enabled: boolean) {
    this.priceDelta = delta;
    this.isOffered = enabled;
    this.show();
  }

  dispose() {
    this.view?.clicked.remove(this.toggle, this);
    this.updateBoostState.clear();
  }

  private toggle() {
    this.view!.isOn = !this.view!.isOn;
    this.show();
    this.updateBoostState.emit();
  }

  private show() {
    this.view?.show(this.isOffered, this.prices.renderPrice(this.priceDelta));
  }
}
