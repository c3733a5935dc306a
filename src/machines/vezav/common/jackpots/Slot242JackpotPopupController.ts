import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { timeOfJackpot } from '../../../framework/components/jackpots/jackpotPopups';
import type { PopupViewClass, UntypedPopupLayout } from '../../../framework/components/popups/FeaturePopupLayout';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { ISlotUiControlFactory } from '../../../framework/screen/controls/ISlotUiControlFactory';
import { SlotPopupController } from '../../../framework/screen/popups/SlotPopupController';

/** Shows what a jackpot has won, and waits until the player has closed it. The machine goes on after a failure. */
export class Slot242JackpotPopupController {
  private readonly popupController = inject(SlotPopupController);
  private readonly uiControlFactory = inject(ISlotUiControlFactory);
  private readonly environment = inject(MachineEnvironment);

  /** The popup is a class over the scene of the jackpot, such as one of `winPopup`. */
  showPopupAsync(type: PopupViewClass<UntypedPopupLayout>, win: number) {
    return this.showAsync(type, (popup) => popup.setWin(win));
  }

  protected async showAsync<Popup extends UntypedPopupLayout>(
    type: PopupViewClass<Popup>,
    fill: (popup: Popup) => void,
  ) {
    await guardAsync(this, 'Could not show the jackpot', async () => {
      const { token } = this.environment.cancellationTokenSource;
      using popup = await this.uiControlFactory.createAndInitializeAsync(type, { token });
      popup.autoCloseTime = timeOfJackpot;
      fill(popup);
      await this.popupController.showAsyncV3(popup);
    });
  }
}
