import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { reSpinsFinishScene } from './Slot269.scene';

export class ReSpinsFinishPopup extends ui(kit.EndRespinsPopup, reSpinsFinishScene) {
  override init(winAmount: number, isInFreeSpins = false) {
    super.init(winAmount);
    if (isInFreeSpins && winAmount > 0) this.showCustomState('free_spins');
  }
}

export interface IStartFinishPopupsController {
  showStartPopupAsync(token: CancellationToken): Promise<void>;
  showFinishPopupAsync(token: CancellationToken): Promise<void>;
}
export const IStartFinishPopupsController = service<IStartFinishPopupsController>('IStartFinishPopupsController');

export class StartFinishPopupsController implements IStartFinishPopupsController {
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly popupController = inject(kit.SlotPopupController);
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly extraWin = inject(kit.ExtraWinAmount);

  async showStartPopupAsync(token: CancellationToken) {
    const { reSpinCount } = this.responseProvider.current;
    using popup = await this.controls.createAndInitializeAsync(kit.ReSpinsStartPopupView, { token });
    popup.init(reSpinCount, reSpinCount);
    await this.popupController.showAsyncV3(popup);
  }

  async showFinishPopupAsync(token: CancellationToken) {
    const { winAmount, totalFreeSpins } = this.responseProvider.current;
    using popup = await this.controls.createAndInitializeAsync(ReSpinsFinishPopup, { token });
    popup.init(winAmount, totalFreeSpins > 0);
    this.extraWin.leaveOut(winAmount);
    await this.popupController.showAsyncV3(popup);
  }
}
