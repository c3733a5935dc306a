import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import * as kit from '../../kit';

export class Slot348ReSpinCounterNames extends kit.ReSpinPanelConfig {
  override counterTextName = 'counter_rs';
  override panelShowState = 'show_rs';
  override panelRecoveryState = 'show_rs';
  override panelCompletedState = 'show_rs';
  override panelUpdateState = 'show_rs';
}

/** With each icon that sticks, the count begins anew, which the panel celebrates. */
const allReSpins = 3;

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

  setReSpinsCount(count: number) {
    this.setCount(count);
    this.enter(count === allReSpins ? 'update_rs' : 'show_rs', true);
  }

  override hide() {
    if (this.isFreeSpins) this.setToFreeSpins();
    else super.hide();
  }
}
/** Leaves the player time to see how many re-spins are left. */
export class Slot348ReSpinsCounterWorker implements kit.IWorker {
  private readonly counter = inject(FreeSpinsReSpinsCounter);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly environment = inject(kit.MachineEnvironment);

  async doWorkAsync(token: CancellationToken) {
    this.counter.setReSpinsCount(this.responses.current.reSpinCount);
    await GameTimer.wait(1000, this.environment.game.framePulse, token);
  }
}

/** The panel counts the free spins. */
export class Slot348Footer extends kit.FreeSpinCounterFooter {}
