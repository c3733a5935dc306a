import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { PetWashMeSummaryUiControl } from '../art/petPopupControls';
import { PetUiBuilder } from '../art/PetUiBuilder';
import { PetExceptionHandler } from '../data/PetExceptionHandler';

/** Tells what a clean pet has saved. The coins are the player's already. */
export class PetWashMeSummaryPopupController extends popup({
  view: PetWashMeSummaryUiControl,
  errors: PetExceptionHandler,
}) {
  private readonly petUiBuilder = this.owns(inject.factory(PetUiBuilder)());

  constructor(private readonly coinsAmount: number) {
    super();
  }

  protected override createUiControlAsync() {
    return this.petUiBuilder.createWashMeSummaryPopupAsync(this.coinsAmount, this.disposeToken);
  }
}
