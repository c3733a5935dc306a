import { ui } from '#app/ui/controls/ui';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { slot367ReTriggerScene, slot367StartScene } from './Slot367.scene';

/** Each scatter beyond the third raises the factor of the free spins. */
export class ScatterCountMultiplierProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);

  getMultiplier() {
    const count = this.responseProvider.current.winLines.find(({ isScatter }) => isScatter)?.iconsIndexes.length ?? 0;
    return count >= 3 ? count - 2 : 1;
  }
}

export class Slot367FreeSpinsStartPopup extends ui(kit.FreeSpinsStartPopup, slot367StartScene) {
  setMultiplier(value: number) {
    this.nodes.multiplier.postStateMachineEvent(`x${value}`);
  }
}
export class Slot367FreeSpinsReTriggerPopup extends ui(kit.FreeSpinsReTriggerPopup, slot367ReTriggerScene) {
  setMultiplier(value: number) {
    this.nodes.multiplier.postStateMachineEvent(`x${value}`);
  }
}
type PopupWithMultiplier = Slot367FreeSpinsStartPopup | Slot367FreeSpinsReTriggerPopup;

class MultiplierPopupController extends kit.StartFreeSpinsPopupControllerBase<PopupWithMultiplier> {
  private readonly multiplierProvider = inject(ScatterCountMultiplierProvider);

  protected override customizePopup(popup: PopupWithMultiplier) {
    super.customizePopup(popup);
    popup.setMultiplier(this.multiplierProvider.getMultiplier());
  }
}
export class Slot367StartFreeSpinsPopupController extends MultiplierPopupController {
  constructor(data: kit.StartFreeSpinsPopupDto) {
    super(data, Slot367FreeSpinsStartPopup);
  }
}
export class Slot367ReTriggerFreeSpinsPopupController extends MultiplierPopupController {
  constructor(data: kit.StartFreeSpinsPopupDto) {
    super(data, Slot367FreeSpinsReTriggerPopup);
  }
}

export class Slot367FreeSpinsStartPopupController extends kit.FreeSpinsReTriggerPopupController {
  constructor() {
    super(Slot367ReTriggerFreeSpinsPopupController);
  }
}

/** The wins of single free spins are not told, so their sum is. */
export class FreeSpinsTotalWinMessageWorker implements kit.IWorker {
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly responseProvider = inject(kit.IResponseProvider);

  async doWorkAsync() {
    const { freeSpinsAmount } = this.responseProvider.current;
    this.eventAggregator.sendMessage(new kit.SlotEventsWin(freeSpinsAmount, freeSpinsAmount));
  }
}

export class Slot367WinMessageComponent extends kit.ReSpinsWinMessageComponent {
  private readonly freeSpinsDetector = inject(kit.FreeSpinsActivityEngineDetector);

  protected override isSilent(current: kit.SpinResponse, previous?: kit.SpinResponse) {
    return this.freeSpinsDetector.isActive(current.viewReels, current, previous);
  }
}
