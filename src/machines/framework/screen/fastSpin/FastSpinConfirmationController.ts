import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ISlotSharedDataStorage } from '../../net/support/TaggedDataStore';
import { ISlotPopupManager } from '../popups/ISlotPopupManager';
import { fastSpinConfirmation } from './FastSpin.scene';

export const CONFIRMATION_POPUP_RESULT = 'CONFIRMATION_POPUP_RESULT';

export class FastSpinConfirmationUiControl extends ui(PopupV3Layout<boolean>, fastSpinConfirmation) {
  override readonly navigationSettings = new NavigationSettings(true);
  override defaultResult = false;
}

/** A yes holds for as long as the machine is open. */
export class FastSpinConfirmationPopup extends popup({ view: FastSpinConfirmationUiControl }) {
  private readonly storage = inject(ISlotSharedDataStorage);

  protected override async onInitializeAsync() {
    const { view } = this;
    view.nodes.startBtn.clicked.add(() => view.close(true), this);
    view.nodes.closeBtn.clicked.add(view.dismiss, view);
    view.onClosed.add((isConfirmed) => this.storage.set(CONFIRMATION_POPUP_RESULT, isConfirmed), this);
  }
}

export class FastSpinConfirmationController {
  private readonly machineOpenPopupManager = inject(ISlotPopupManager);
  private readonly slotSharedDataStorage = inject(ISlotSharedDataStorage);

  /** Resolves with true when fast spin may start. */
  async confirmAsync(token: CancellationToken): Promise<boolean> {
    if (this.slotSharedDataStorage.get(CONFIRMATION_POPUP_RESULT) === true) return true;
    return (await this.machineOpenPopupManager.openPopupAsync({ token }, FastSpinConfirmationPopup)) ?? false;
  }
}
