import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { mapper } from '#core/records/mapper';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import * as kit from '../../kit';
import { bingoWinScene } from './Slot188.scene';
import { Slot188BingoTicketController } from './Slot188BingoTicketController';
import { BINGO, BingoAnswer, bingoIcon, BingoTicket, jackpotNames, Slot188BingoConfig } from './Slot188Config';

const answerOf = ({ features }: Pick<kit.SpinResponse, 'features'>) => {
  const told = features.find(({ triggerType }) => triggerType === BINGO)?.values[0];
  return told ? mapper.read(BingoAnswer, told) : undefined;
};

export class Slot188BingoWinPopup extends ui(kit.UntypedPopupLayout, bingoWinScene) {
  override get toldWin() {
    return this.shownWin;
  }
}
export class Slot188BingoWinPopupController extends kit.FeaturePopup<Slot188BingoWinPopup> {
  constructor(
    private readonly amount: number,
    private readonly jackpotId: number,
  ) {
    super(Slot188BingoWinPopup);
  }

  protected customizePopup(popup: Slot188BingoWinPopup) {
    popup.setWin(this.amount);
    popup.showCustomState(jackpotNames[this.jackpotId] ?? 'win');
  }
}

/** Marks the ticket with what the reels bring, and celebrates a bingo. */
export class Slot188BingoComponent extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(
    this,
    on(kit.BetEventsBetChanged, this.showPrizes),
    on(kit.ActiveJackpotChangedMessage, ({ jackpotId }) => this.ticketController.setActiveJackpot(jackpotId)),
    on(kit.JackpotWonMessage, ({ jackpotId }) => this.ticketController.setActiveJackpot(jackpotId, 'win')),
    on(kit.JackpotStatesClearedMessage, () => this.ticketController.setActiveJackpot(-1)),
  );
  private readonly config = inject(Slot188BingoConfig);
  private readonly popups = inject(kit.ISlotPopupManager);
  private readonly ticketController = inject(Slot188BingoTicketController);
  private readonly monkey = kit.requiredNode(this.machineEnvironment.gameScene, ControlNode, 'monkey');
  private bingoHelper!: kit.JackpotStatesController;
  private answer: BingoAnswer | undefined;
  private shownTicket: BingoTicket | undefined;
  private shownDiamonds = 0;
  private shownCollectibles = 0;

  override initialize() {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    this.bingoHelper = this.createHelper(this.config, token);
    this.answer = answerOf(this.currentResponse) ?? answerOf(this.startGameResponse);
    if (this.answer) this.showTicket(this.answer);
  }

  private readonly createHelper = inject.factory(kit.JackpotStatesController);

  async run(token: CancellationToken) {
    this.answer = answerOf(this.currentResponse);
    if (!this.answer) return;
    const ticket = this.winOrActiveTicket!;
    const isRaised = ticket.bingoEventMessages?.some(({ randomEventType }) => randomEventType === 'INCREASE_PRIZE');
    // A higher prize comes with the monkey.
    const { multiplier } = (isRaised && this.shownTicket) || ticket;
    this.shownTicket = Object.assign(new BingoTicket(), ticket, { multiplier });
    this.showPrizes();
    const { winCell, wonTicket } = this.answer;
    await this.updateMonkeyAsync(token);
    this.shownTicket = ticket;
    const [icon] = kit.iconsOnReels(this.currentResponse.viewReels, [bingoIcon]);
    if (icon && winCell >= 0) await this.ticketController.showBingoSymbolAnimationAsync(icon, winCell, token);
    await this.updateCollectiblesAsync(token);
    if (wonTicket) await this.showBingoWinAsync(this.answer, wonTicket, token);
  }

  async updateMonkeyAsync(token: CancellationToken) {
    const ticket = this.winOrActiveTicket;
    if (!ticket?.bingoEventMessages?.length) return;
    await this.monkey.postStateMachineEventAsync('show', token);
    await this.ticketController.executeTicketMessagesAsync(ticket, token);
    for (const { randomEventType, positions, progress } of ticket.bingoEventMessages) {
      if (randomEventType === 'DIAMOND_CELL') await this.updateDiamondsAsync(positions[0]!, token);
      if (randomEventType === 'ADDITIONAL_PROGRESSIVE_CHEST') this.shownCollectibles = progress;
    }
    await this.pauseAsync(this.config.surpriseMonkeyWaitDuration, token);
    this.monkey.postStateMachineEvent('default');
  }

  async updateCollectiblesAsync(token: CancellationToken) {
    const { winCell = -1, collectibles = 0 } = this.answer ?? {};
    if (winCell < 0) return;
    if (collectibles !== this.shownCollectibles) {
      await this.ticketController.setCollectiblesValueAsync(winCell, collectibles, token);
      this.shownCollectibles = collectibles;
    }
    await this.updateDiamondsAsync(winCell, token);
  }

  async showBingoWinAsync(answer: BingoAnswer, wonTicket: BingoTicket, token: CancellationToken) {
    await this.ticketController.showBingoWinAsync(wonTicket, token);
    const order = { source: BlockingActionSource.AsyncPopup, token };
    const { prize, jackpot, jackpotId } = answer;
    if (jackpotId >= 0) this.bingoHelper.setWonJackpot(jackpotId);
    await this.popups.openPopupAsync(order, Slot188BingoWinPopupController, prize + jackpot, jackpotId);
    this.bingoHelper.clearJackpotStates();
    this.showTicket(answer);
    await this.ticketController.showBingo(answer.activeTicket, token);
  }

  private get winOrActiveTicket() {
    return this.answer?.wonTicket ?? this.answer?.activeTicket;
  }

  private async updateDiamondsAsync(position: number, token: CancellationToken) {
    const { diamonds = 0 } = this.winOrActiveTicket ?? {};
    if (diamonds === this.shownDiamonds) return;
    await this.ticketController.setDiamondsValueAsync(position, diamonds, token);
    this.shownDiamonds = diamonds;
    this.bingoHelper.setActiveJackpot(diamonds);
  }

  private showTicket({ activeTicket, goldenTicketPartsCount, collectibles }: BingoAnswer) {
    this.shownTicket = activeTicket;
    this.shownDiamonds = activeTicket.diamonds;
    this.shownCollectibles = collectibles;
    this.ticketController.setDiamondsValue(activeTicket.diamonds);
    this.ticketController.setCollectiblesValue(collectibles);
    this.ticketController.setBananaCount(goldenTicketPartsCount);
    this.ticketController.updateTicket(Object.assign(activeTicket, { bingoEventMessages: undefined }));
    this.bingoHelper.setActiveJackpot(activeTicket.diamonds);
  }

  private showPrizes() {
    if (this.shownTicket) this.ticketController.showPrizes(this.shownTicket);
  }
}
