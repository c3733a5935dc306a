import { ui } from '#app/ui/controls/ui';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { outOfCoinsPopup } from './OutOfCoins.scene';

/** Tells a player who cannot pay for a spin how to get coins. A feature may register one with its own offers. */
export interface IOutOfCoinsController {
  /** Resolves with true when the player wants to go on to the coin store. */
  showAsync(token: CancellationToken): Promise<boolean>;
}
// Unprovided: without a feature that has offers for this moment, the stage uses the plain controller below.
export const IOutOfCoinsController = service<IOutOfCoinsController>('IOutOfCoinsController');

export class OutOfCoinsPopup extends ui(PopupV3Layout<boolean>, outOfCoinsPopup) {
  override readonly navigationSettings = new NavigationSettings(true);
  override defaultResult = false;

  override initializeComponents() {
    this.nodes.buyCoinsBtn.clicked.add(() => this.close(true), this);
    this.nodes.closeBtn.clicked.add(this.dismiss, this);
  }
}
class OutOfCoinsPopupController extends popup({ view: OutOfCoinsPopup }) {}

export class OutOfCoinsController implements IOutOfCoinsController {
  private readonly popups = inject(IPopupQueue);

  async showAsync(token: CancellationToken) {
    const order = {
      type: BlockingActionCommandType.MachinePopup,
      source: BlockingActionSource.UserClick,
      notUnique: true,
      token,
    };
    return (await this.popups.openAsync(order, OutOfCoinsPopupController)) ?? false;
  }
}
