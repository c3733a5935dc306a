import { ui } from '#app/ui/controls/ui';
import { ITouchTranslator } from '#app/ui/screen/ITouchTranslator';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { slot355StartScene } from './Slot355.scene';

export class Slot355StartPopupState {
  /** The player has never played here, and is not to miss the greeting by a tap beside its button. */
  isStart = true;
}

export class Slot355StartPopup extends ui(kit.StartSlotPopup, slot355StartScene) {
  override isCloseByTouch = false;
}

/** Any tap closes the popup of a player who knows the machine. */
export class Slot355TapToClosePopupController extends kit.StartSlotPopupViewController {
  private readonly startPopupState = inject(Slot355StartPopupState);
  private readonly touches = inject(ITouchTranslator);

  constructor() {
    super(Slot355StartPopup);
  }

  protected override customizePopup(popup: Slot355StartPopup) {
    super.customizePopup(popup);
    this.registerCloseLogic();
  }

  protected registerCloseLogic() {
    if (!this.startPopupState.isStart) this.owns(this.touches.touchPanel.up.add(this.onScreenClick, this));
  }

  protected onScreenClick() {
    this.view.close();
  }
}

export class Slot355StartPopupComponent extends kit.StartSlotPopupComponent {
  private readonly startPopupState = inject(Slot355StartPopupState);
  private readonly startGame = inject(kit.IStartGameResponseProvider);

  override slotStarted() {
    this.startPopupState.isStart = !this.startGame.response.spinResponse;
    super.slotStarted();
  }
}
