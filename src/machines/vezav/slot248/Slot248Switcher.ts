import { IStageHolder } from '#app/stages/IStageHolder';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { awaitedLater, guardAsync, runAndForget } from '#core/tasks/tasks';
import { PrizeType, type WheelPrize } from '#framework/api/slots/prizeRecords';
import * as kit from '../../kit';
import { Slot248EventsRespinsEndEvent } from './listeners';
import { slot248Scene } from './Slot248.scene';
import { Slot248Constants, Slot248TrainCarriagesConfig } from './Slot248Config';
import { ITrainController, TrainPrize } from './train';

const { emptyIcon, hiddenIcon, landedSock, rolledSock } = Slot248Constants;
const coverDelay = 300;
/** What spins past in re-spins. */
const respinRow = (row: number) =>
  Array.from({ length: 5 }, (_, reel) => ((row + 2 * reel) % 5 ? emptyIcon : landedSock));
const respinRows = kit.asRows(Array.from({ length: 20 }, (_, row) => respinRow(row)));

/** Socks have landed on these reels. */
export class Slot248EventsSocksOnReels {
  constructor(readonly reels: readonly number[]) {}
}

/** Plays the re-spins: socks roll out and fill their reels, and at the end a train brings a prize for each. */
export class Slot248Switcher extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(this, on(Slot248EventsSocksOnReels, this.handleSlot248EventsSocksOnReels));
  protected readonly nodes = kit.slotNodes(slot248Scene);
  private readonly reelsSetter = inject(kit.IReelsSetter);
  private readonly trainController = inject(ITrainController);
  private readonly trainCarriages = inject(Slot248TrainCarriagesConfig);
  private readonly respinsDetector = inject(kit.IReSpinsActivityDetector);
  private readonly freeSpinsDetector = inject(kit.IFreeSpinsActivityDetector);
  private readonly stageHolder = inject(IStageHolder);
  private readonly strips = inject(kit.IconEnumeratorReelsComponent);
  private readonly actions = inject(kit.EngineActions);
  private readonly winMessage = inject(kit.WinMessageComponent);
  private socks: readonly number[] = [];
  private readonly allSocks = new Set<number>();

  override subscribe() {
    super.subscribe();
    this.gameStateMachine
      .getState(kit.GameStateMachineStates.RESPINS_RECOVERY)
      .entered.add(() => this.onRespinsRecovery(this.currentResponse), this);
  }

  async run() {
    const { currentResponse, previousResponse } = this;
    const { stageCancellationToken: token } = this.stageHolder.currentStage;
    if (this.respinsDetector.isFirstReSpin(currentResponse, previousResponse)) {
      await guardAsync(this, 'Could not begin the re-spins', () => this.switchToRespinAsync(token));
    } else if (this.respinsDetector.isActive(undefined, currentResponse, previousResponse)) {
      await guardAsync(this, 'Could not roll out the socks', () => this.rollOutSocksAsync(token));
    }
    if (this.respinsDetector.isLastReSpin(currentResponse, previousResponse)) {
      const isFree = this.freeSpinsDetector.isActive(undefined, currentResponse, previousResponse);
      const carriages = isFree ? this.trainCarriages.freeSpins : this.trainCarriages.reSpins;
      const prizes = this.convertToPrizes(kit.SpinResponseFeatureExtensions.getWheelFeature(currentResponse));
      await guardAsync(this, 'Could not end the re-spins', () => this.switchToRegularAsync(carriages, prizes, token));
    }
    this.socks = [];
  }

  /** The machine has opened in the middle of re-spins. */
  onRespinsRecovery({ viewReels }: kit.SpinResponse) {
    this.machineEnvironment.footer.toBusyStop();
    for (const [reel, icons] of viewReels.entries()) {
      // A sock that has just landed has no time to roll out again.
      if (!icons.every((icon) => icon === rolledSock) && !icons.includes(landedSock)) continue;
      this.nodes.socks[reel]!.postStateMachineEvent('transform_static');
      this.nodes.covers[reel]!.postStateMachineEvent('on');
      this.allSocks.add(reel);
    }
    this.switchSceneToRespins('off');
    this.replaceIconsOnReels();
  }

  async switchToRespinAsync(token: CancellationToken) {
    if (this.currentResponse.winLines.length) await this.showLinesAsync(token);
    else if (!this.isFreeSpins) this.machineEnvironment.eventAggregator.sendMessage(new kit.SlotEventsWin(0));
    await this.rollOutSocksAsync(token);
    const popup = awaitedLater(this.nodes.respin_popup.postStateMachineEventAsync('anim', token));
    runAndForget(popup, this, 'Could not announce the re-spins');
    await this.pauseAsync(coverDelay, token);
    for (const reel of this.allSocks) this.showCover(reel);
    this.switchSceneToRespins('hide');
    this.replaceIconsOnReels();
    await popup;
  }

  async rollOutSocksAsync(token: CancellationToken) {
    const rolling: Promise<void>[] = [];
    for (const reel of this.socks) {
      if (this.allSocks.has(reel)) continue;
      token.throwIfCancellationRequested();
      rolling.push(this.nodes.socks[reel]!.postStateMachineEventAsync('transform', token));
      this.allSocks.add(reel);
    }
    await Promise.all(rolling);
    for (const reel of this.socks) this.showCover(reel);
  }

  switchSceneToRespins(jackpotState: 'hide' | 'off') {
    this.machineEnvironment.iconEnumerator.setSpinedReels(respinRows);
    this.nodes.jackpot.postStateMachineEvent(jackpotState);
    this.nodes.reels_bg.postStateMachineEvent('rs');
  }

  replaceIconsOnReels() {
    const iconOf = (reel: number) => (this.allSocks.has(reel) ? hiddenIcon : emptyIcon);
    this.reelsSetter.set(this.machineEnvironment.reelEngine, iconOf);
  }

  protected async switchToRegularAsync(
    carriages: readonly number[],
    prizes: readonly TrainPrize[],
    token: CancellationToken,
  ) {
    const { eventAggregator } = this.machineEnvironment;
    try {
      await this.trainController.rideAsync(carriages, prizes, token);
      const win = prizes.reduce((sum, { amount }) => sum + amount, 0);
      if (win) await kit.sendAndWaitAsync(eventAggregator, new Slot248EventsRespinsEndEvent(win), token);
    } finally {
      this.strips.restoreSpinedReels();
      this.nodes.jackpot.postStateMachineEvent('default');
      this.nodes.reels_bg.postStateMachineEvent('default');
      for (const reel of this.allSocks) {
        this.nodes.socks[reel]!.postStateMachineEvent('default');
        this.nodes.covers[reel]!.postStateMachineEvent('default');
      }
      this.allSocks.clear();
    }
  }

  protected convertToPrizes(prizes: readonly WheelPrize[]) {
    return prizes.map(({ type, value }) => {
      if (type !== PrizeType.JACKPOT) return new TrainPrize(value);
      const state = kit.SpinResponseTools.tryGetProgressiveState(this.currentResponse, value);
      return new TrainPrize(state?.coinsPrizePool ?? 0, value);
    });
  }

  /** The icons of these lines are about to leave the reels. */
  private async showLinesAsync(token: CancellationToken) {
    const { currentResponse, actions } = this;
    const winSound = actions.soundModel.getWinSound();
    this.winMessage.tellLateWin();
    await this.runActionAsync(
      actions.overWins(currentResponse, (win) => new kit.WinLineAction({ ...win, winSound })),
      token,
    );
    currentResponse.winLines = [];
  }

  private showCover(reel: number) {
    this.nodes.covers[reel]!.postStateMachineEvent('on');
  }

  private handleSlot248EventsSocksOnReels({ reels }: Slot248EventsSocksOnReels) {
    this.socks = reels;
  }
}
