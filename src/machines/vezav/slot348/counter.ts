import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import * as kit from '../../kit';

export class Slot348ReSpinCounterNames extends kit.ReSpinPanelConfig {
  override counterTextName = 'counter_rs';
  override panelShowState = 'show_rs';
  override panelRecoveryState = 'show_rs';
  override panelCompletedState = 'show_rs';
  override panelUpdateState = 'update_rs';
}

/** One panel counts the re-spins, and the free spins while there are none. */
export class FreeSpinsReSpinsCounter extends kit.RespinCounterPanelComponent {
  constructor() {
    super(new Slot348ReSpinCounterNames());
  }

  override subscribe() {
    super.subscribe();
    const { startFreeSpins, stopFreeSpins } = this.machineEnvironment.slotState;
    startFreeSpins.add(() => this.setToFreeSpins(), this);
    stopFreeSpins.add(() => super.hide(), this);
    this.gameStateMachine.makeRequest.entering.add(() => {
      const { freeSpins, reSpinCount } = this.currentResponse;
      if (freeSpins.count && !reSpinCount) this.setFreeSpinsCount(freeSpins.count - 1);
    }, this);
  }
  setToFreeSpins() {
    this.setFreeSpinsCount(this.currentResponse.freeSpins.count);
    this.enter('show_fs', false);
  }
  setFreeSpinsCount(count: number) {
    kit.requiredNode(this.panel, TextRendererNode, 'counter_txt').text = String(count);
  }
  override hide() {
    if (this.isFreeSpins) this.setToFreeSpins();
    else super.hide();
  }
}

/** The panel counts the free spins. */
export class Slot348Footer extends kit.FreeSpinCounterFooter {}
