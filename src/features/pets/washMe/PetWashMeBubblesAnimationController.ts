import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { awaitedLater, delay } from '#core/tasks/tasks';

const showingTime = 3 * SECOND;

/** Lets bubbles rise over the machine. They take no touches. */
export class PetWashMeBubblesAnimationController {
  private readonly stages = inject(IStageHolder);
  private readonly controls = inject(IUiControlFactory);

  async showAnimation(): Promise<void> {
    const context = getCurrentViewContext(this.stages);
    if (!context) return;
    const { PetWashMeBubblesUiControl } = await import('../toaster/petToasterControls');
    using bubbles = await this.controls.createAndInitializeAsync(PetWashMeBubblesUiControl);
    const showing = awaitedLater(context.showPopupV3Async(bubbles));
    await delay(showingTime);
    bubbles.dismiss();
    await showing;
  }
}
export { PetWashMeBubblesAnimationController as IPetWashMeBubblesAnimationController };
