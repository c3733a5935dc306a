import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import type { PetCommonToasterParams } from '#machines/framework/screen/stage/slotFeatures';
import type { CashbackStatusDto } from '../../common/cashback/cashbackModels';
import { PetWashMeSlotListener } from '../washMe/PetWashMeSlotListener';
import { PetWashMeToasterController } from '../washMe/PetWashMeToasterController';
import { PetSlotCommonToasterController } from './PetCommonToasterController';

/** The pet beside the reels: with its treats, or in its tub. It lives as long as the machine is open. */
export class PetSlotToastersController extends UiController {
  private readonly controllerFactory = inject(IControllerFactory);
  private toaster!: PetSlotCommonToasterController;
  private listener!: PetWashMeSlotListener;
  private washMeToaster: PetWashMeToasterController | undefined;

  constructor(private readonly params: PetCommonToasterParams) {
    super();
  }

  protected override async onInitializeAsync() {
    const { holder, machineId } = this.params;
    this.toaster = await this.controllerFactory
      .createEx(PetSlotCommonToasterController)
      .withCanvas(holder)
      .buildAsync(this.disposeToken);
    this.addController(this.toaster);
    this.listener = await this.controllerFactory
      .createEx(PetWashMeSlotListener, machineId)
      .buildAsync(this.disposeToken);
    this.listener.startShowToaster.add(this.showWashMeAsync, this, 'Could not show the pet in its tub');
    this.listener.freeSpinsEnded.add(() => this.washMeToaster?.showFreeSpinsEndedAnimationAsync(), this);
    this.addController(this.listener);
  }

  private async showWashMeAsync(status: CashbackStatusDto) {
    if (this.listener.isWashMeActive) return;
    this.setWashMeActive(true);
    try {
      const toaster = await this.controllerFactory
        .createEx(PetWashMeToasterController, status)
        .withCanvas(this.params.holder)
        .buildAsync(this.disposeToken);
      this.washMeToaster = toaster;
      this.addController(toaster);
      await toaster.result;
    } finally {
      if (this.washMeToaster) this.removeController(this.washMeToaster);
      this.washMeToaster = undefined;
      if (!this.isDisposed) this.setWashMeActive(false);
    }
  }

  private setWashMeActive(isActive: boolean) {
    this.listener.isWashMeActive = isActive;
    this.toaster.isWashMeActive = isActive;
  }
}
