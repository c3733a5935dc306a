import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { Slot333ReSpinsInfo } from './infoPopups';

export class Slot333ReSpinsController extends kit.BoardsReSpinsController {
  private readonly info = inject(Slot333ReSpinsInfo);
  private readonly fakeReels = inject(kit.IFakeReelsController);

  async startRespins(token: CancellationToken) {
    const { winAmount, reSpinCount } = this.responseProvider.current;
    this.eventAggregator.sendMessage(new kit.RespinEventsStart(winAmount));
    this.fakeReels.updateFakeReels();
    this.sounds.playRespinEnterSound();
    await this.playAsync(this.counterPanel.getShowAction(reSpinCount), token);
  }

  async restoreRespins(token: CancellationToken) {
    this.showBoards();
    this.info.showFactor();
    this.fakeReels.updateFakeReels();
    await this.recoveryAsync(token);
  }

  override async processAsync(token: CancellationToken) {
    await super.processAsync(token);
    await this.info.showAsync(token);
    this.fakeReels.updateFakeReels();
  }

  override async endAsync(token: CancellationToken) {
    await super.endAsync(token);
    this.info.hideFactor();
  }
}

export class Slot333ReSpinsPopup {
  private readonly popup = inject(kit.IStartReSpinPopupController);

  showStartPopupAsync(token: CancellationToken) {
    return this.popup.showPopupAsync(token);
  }
}

export class Slot333RespinsStartWorker implements kit.IWorker {
  private readonly popup = inject(Slot333ReSpinsPopup);
  private readonly controller = inject(Slot333ReSpinsController);

  async doWorkAsync(token: CancellationToken) {
    await this.popup.showStartPopupAsync(token);
    await this.controller.startRespins(token);
  }
}
export class Slot333FooterRespinsStartWorker extends Slot333RespinsStartWorker {
  private readonly footer = inject(kit.ISpinStopFooter);

  override async doWorkAsync(token: CancellationToken) {
    this.footer.toBusySpin();
    await super.doWorkAsync(token);
  }
}

export class Slot333RespinsRestoreWorker implements kit.IWorker {
  private readonly switcher = inject(kit.ISlotSwitcher);
  private readonly modes = inject(kit.ISlotSwitchEngineConfig);
  private readonly controller = inject(Slot333ReSpinsController);

  async doWorkAsync(token: CancellationToken) {
    await this.switcher.switchAsync(this.modes.respinSlotMode, token);
    await this.controller.restoreRespins(token);
  }
}
