import { UiController } from '#app/ui/controllers/UiController';
import { Signal } from '#core/signals/Signal';

export enum PetWashMeIndicatorState {
  Hidden,
  ForSale,
  Active,
}

/** Sells wash-me, and shows its vault while it is active. */
export class PetWashMeIndicatorController extends UiController {
  readonly indicatorStateChanged = new Signal<[state: PetWashMeIndicatorState]>();
  indicatorState = PetWashMeIndicatorState.Hidden;
}
