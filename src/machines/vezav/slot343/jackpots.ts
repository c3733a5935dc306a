import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { BonusGameController } from '../../bonus/external/BonusGameController';
import type { BonusGameData } from '../../bonus/external/BonusGameData';
import * as kit from '../../kit';
import { slot343Jackpots } from './Slot343Config';

export class Slot343JackpotItemsPanel {
  private readonly sceneProvider = inject(kit.ISlotSceneProvider);
  private panel: ContainerNode | undefined;

  getItemObjectById(id: number) {
    this.panel ??= kit.requiredNode(this.sceneProvider.slotScene, ContainerNode, 'jackpot');
    return kit.requiredNode(this.panel, ControlNode, `jackpot_item_${id}`);
  }

  setCapturedItems(ids: readonly number[]) {
    for (const id of ids) this.getItemObjectById(id).postStateMachineEvent('dimmed');
  }

  setItemsMultiplier(texts: readonly string[]) {
    for (const [id, text] of texts.entries()) {
      kit.requiredNode(this.getItemObjectById(id), TextRendererNode, 'symbol_holder').text = text;
    }
  }
}

/** Lights the pot that the bonus wheel has won. */
export class Slot343BonusGameController extends BonusGameController {
  private readonly panel = inject(Slot343JackpotItemsPanel);

  protected override async showResultAsync({ wonJackpots }: BonusGameData, token: CancellationToken) {
    for (const jackpot of wonJackpots) {
      const id = slot343Jackpots.indexOf(kit.NamedJackpot[jackpot]?.toLowerCase() ?? '');
      if (id < 0) continue;
      const pot = this.panel.getItemObjectById(id);
      await pot.postStateMachineEventAsync('win', token).finally(() => pot.postStateMachineEvent('default'));
    }
  }
}

/** Keeps the pots up to date. One that is won stays dark until the next spin. */
export class Slot343JackpotsComponent extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(this, on(kit.BetEventsBetChanged, this.showAmounts));
  private readonly panel = inject(Slot343JackpotItemsPanel);
  private readonly pots = inject(kit.IJackpotPanelDataProvider);
  private readonly wonJackpots = inject(kit.WonJackpotsProvider);
  private readonly queue = inject(kit.JackpotPopupDataQueue);
  private readonly popups = inject(kit.IJackpotPopupProcessor);
  private readonly untold = inject(kit.UntoldWin);

  override initialize() {
    this.untold.amountOf = (response) => this.wonJackpots.getWonAmount(response);
    this.showAmounts();
    this.gameStateMachine.makeRequest.entering.add(this.lightAll, this);
  }

  async run(token: CancellationToken) {
    const won = this.wonJackpots.getWonJackpots(this.currentResponse);
    this.panel.setCapturedItems(won.map(({ jackpotId }) => jackpotId));
    for (const jackpot of won) this.queue.put(jackpot);
    if (won.length) {
      await this.popups.processAllJackpotPopupsAsync(token);
      this.untold.tell(this.currentResponse);
    }
    this.showAmounts();
  }

  private lightAll() {
    for (const id of slot343Jackpots.keys()) this.panel.getItemObjectById(id).postStateMachineEvent('default');
  }

  private showAmounts() {
    this.pots.update();
    this.panel.setItemsMultiplier(
      this.pots.items.map(({ winAmount }) => TypeExtensions.toCommaSeparatedString(winAmount)),
    );
  }
}
