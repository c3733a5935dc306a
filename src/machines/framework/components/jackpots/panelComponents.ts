import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { IRunnableSlotComponent } from '../../core/components/ISlotComponent';
import { ListenerSlotComponent, SlotComponentBase } from '../../core/components/SlotComponentBase';
import { BetEventsBetChanged } from '../../screen/bets/betMessages';
import { UntoldWin } from '../../wins/spins/UntoldWin';
import { IJackpotPanelDataProvider, WonJackpotsProvider } from './JackpotPanelDataProvider';
import { JackpotWinDelaysConfig } from './jackpotRecords';
import { DefaultJackpotPanelBuilder, IJackpotItemsPanel } from './panelItems';
import { IJackpotPopupProcessor, JackpotPopupDataQueue } from './popupQueue';

/** Fills the panel, and keeps its pots up with the spins and the bet. */
export class JackpotPanelFillComponent extends ListenerSlotComponent implements IRunnableSlotComponent {
  readonly handle = handles(this, on(BetEventsBetChanged, this.run));
  protected readonly dataProvider = inject(IJackpotPanelDataProvider);
  protected readonly panel = inject(IJackpotItemsPanel);

  override initialize() {
    this.dataProvider.update();
    for (const item of new DefaultJackpotPanelBuilder(this.dataProvider, this.machineEnvironment.slotScene).build()) {
      this.panel.addItem(item);
    }
  }

  run() {
    this.dataProvider.update();
  }

  override dispose() {
    this.panel.dispose();
    super.dispose();
  }
}
export class SecondaryJackpotPanelFillComponent extends JackpotPanelFillComponent {}

/** Lights the pots that a spin has won and shows their popups. It stands before the component that resets the pots. */
export class JackpotWinComponent extends SlotComponentBase implements IRunnableSlotComponent {
  private readonly wonJackpots = inject(WonJackpotsProvider);
  private readonly panel = inject(IJackpotItemsPanel);
  private readonly queue = inject(JackpotPopupDataQueue);
  private readonly popups = inject(IJackpotPopupProcessor);
  private readonly delays = inject(JackpotWinDelaysConfig);
  private readonly untold = inject(UntoldWin);

  constructor() {
    super();
    this.untold.amountOf = (response) => this.wonJackpots.getWonAmount(response);
  }

  async run(token: CancellationToken) {
    const { currentResponse } = this;
    const won = this.wonJackpots.getWonJackpots(currentResponse);
    if (!won.length) return;
    const items = won.flatMap(({ jackpotId }) => this.panel.getItem(jackpotId) ?? []);
    const lighting = new SequenceInterval([
      new DelayAction(this.delays.jackpotWinDelay),
      new ParallelInterval(items.map((item) => item.getWinAction())),
      new DelayAction(this.delays.beforeJackpotPopupDelay),
    ]);
    await ActionExtensions.startActionAsync(this.machineEnvironment.game.framePulse, lighting, token);
    for (const entry of won) this.queue.put(entry);
    await this.popups.processAllJackpotPopupsAsync(token);
    for (const item of items) item.stopAnimation();
    this.untold.tell(currentResponse);
  }
}
