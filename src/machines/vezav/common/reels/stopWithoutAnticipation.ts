import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import type { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import type { ILandingCalculatorFactory } from '../../../framework/reels/stop/ILandingCalculatorFactory';
import { NonAnticipatorSlotStopAction } from '../../../framework/reels/stop/SequentialAnticipatedSlotStopActionWithLandingAnimation';
import { FreeSpinsComponent } from '../../../framework/wins/spins/FreeSpinsComponent';
import { RegularSpinComponent } from '../../../framework/wins/spins/RegularSpinComponent';

/** The icons that machines without anticipation treat apart. */
export const Slot129Constants = {
  /** The scatter, and the golden one that brings more free spins. */
  SCATTER_ICON_IDS: [1, 12],
  /** The machine opens with other icons in the place of these, as if they had been collected. */
  NOT_DISPLAY_START_ID: [12, 13],
} as const;

/** No reel is anticipated, so the stop never tells what the answer has. */
export function stopWithoutAnticipation(
  component: SlotComponentBase,
  { viewReels }: SpinResponse,
  landingAnimators: readonly ILandingCalculatorFactory[],
) {
  return new NonAnticipatorSlotStopAction({
    engine: component.machineEnvironment.reelEngine,
    viewReels,
    spinConfig: component.getRegularSpinConfig(),
    sounds: component.getRegularSoundModel(),
    landingAnimators,
  });
}

/** Stops the reels of a regular spin one after another, whatever could still come. */
export class Slot129RegularSpinComponent extends RegularSpinComponent {
  override createSlotStopAction(response: SpinResponse) {
    return stopWithoutAnticipation(this, response, this.landingAnimators);
  }
}
/** Stops the reels of a free spin in the same way. */
export class Slot129FreeSpinsComponent extends FreeSpinsComponent {
  override createSlotStopAction(response: SpinResponse) {
    return stopWithoutAnticipation(this, response, this.landingAnimators);
  }
}
