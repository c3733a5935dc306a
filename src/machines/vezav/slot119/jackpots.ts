import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { slot119JackpotPopup } from './Slot119.scene';

export class Slot119JackpotPopup extends ui(kit.QueuedJackpotPopup, slot119JackpotPopup) {}

/** Makes the popup of a jackpot from the scene that the machine's component names. */
export class Slot119JackpotPopups implements kit.IJackpotPopupFactorySelector {
  popupPath = slot119JackpotPopup.path;
  private readonly createFactory = inject.factory(kit.JackpotPopupFactory);

  createPopupAsync(popupType: string, token: CancellationToken) {
    const view = this.popupPath === slot119JackpotPopup.path ? Slot119JackpotPopup : kit.QueuedJackpotPopup;
    return this.createFactory(popupType, view).createPopupAsync(token);
  }
}

/** Shows the jackpots that a spin has won. The pots follow the bet, and rest in free spins. */
export class JackpotPopupComponent extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(
    this,
    on(kit.FreeSpinsEndMessage, () => this.dimPots(false)),
    on(kit.BetEventsBetChanged, () => this.pots.run()),
  );
  private readonly pots = inject(kit.JackpotPanelFillComponent);
  private readonly wins = inject(kit.JackpotWinComponent);
  private readonly popups = inject(Slot119JackpotPopups);
  private readonly panel = inject(kit.IJackpotItemsPanel);

  protected get popupPath() {
    return slot119JackpotPopup.path;
  }

  override subscribe() {
    super.subscribe();
    // Free spins that go on after a reload have no start message.
    this.machineEnvironment.slotState.startFreeSpins.add(() => this.dimPots(true), this);
  }

  override initialize() {
    this.popups.popupPath = this.popupPath;
    this.pots.initialize();
  }

  async run(token: CancellationToken) {
    await this.wins.run(token);
    this.pots.run();
  }

  private dimPots(isDimmed: boolean) {
    for (const { jackpotId } of this.panel.items) {
      kit
        .requiredNode(this.machineEnvironment.slotScene, ControlNode, `jackpot_${jackpotId}`)
        .postStateMachineEvent(isDimmed ? 'dimmed' : 'default');
    }
  }
}
