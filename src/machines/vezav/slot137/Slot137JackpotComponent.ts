import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { slot137Scene } from './Slot137.scene';
import { Slot137SlotConfig } from './Slot137SlotConfig';

export class Slot137JackpotItem extends kit.PooledJackpotPanelItem {
  /** It has no pool, so it stands still, and its multiplier counts in bets per line. */
  doNotCount = false;
  /** The last spin has won it. */
  isWin = false;
  /** The spin before has won it, so it begins anew. */
  isAfterWin = false;

  override createCountingAnimation() {
    if (!this.doNotCount) return super.createCountingAnimation();
    this.prevValue = this.curValue;
    this.updateWinAmount(Math.floor(this.curValue));
    return new EmptyIntervalAction();
  }
}

/** Keeps the pots, of which the mega one is locked while the bet is below its denomination. */
export class Slot137JackpotComponent extends kit.PooledJackpotPanelComponent<Slot137JackpotItem> {
  override readonly handle = handles(
    this,
    on(kit.SlotEventsBonusFinished, this.handleSlotEventsBonusFinished),
    on(kit.BetEventsBetChanged, this.handleBetEventsBetChanged),
    on(kit.SoundEventsStartFreeSpinsClose, this.handleSoundEventsStartFreeSpinsClose),
  );
  protected override readonly itemType = Slot137JackpotItem;
  private readonly config = inject(Slot137SlotConfig);
  private readonly denominations = inject(kit.Slot268DenominationDataProvider);
  private readonly tooltip = inject(kit.DefaultTooltipComponent);
  private readonly nodes = kit.slotNodes(slot137Scene);
  private readonly megaLockActivator = new kit.Slot125ActionActivatorProvider(
    this.machineEnvironment.game.framePulse,
  ).getActionActivator();
  private isMegaActive = false;
  /** This is a bet per line. */
  private megaJackpotBet = 0;

  get isMegaJackpotActive() {
    return this.isMegaActive;
  }

  override initialize() {
    this.createDenomination();
    super.initialize();
    this.updateMegaLock(this.bet, true);
  }

  override subscribe() {
    super.subscribe();
    this.gameStateMachine.initGame.paramedEntered.add(this.onGameStart, this);
    this.gameStateMachine.endOfFreeSpins.exited.add(this.onFreeSpinsEnded, this);
  }

  override dispose() {
    this.megaLockActivator.dispose();
    super.dispose();
  }

  override run() {
    const won = this.wonJackpots.getWonJackpots(this.currentResponse);
    for (const item of this.items) {
      item.isAfterWin = item.isWin;
      item.isWin = won.some(({ jackpotId }) => jackpotId === item.jackpotId);
    }
    if (won.length) this.recount(this.items.filter(({ isWin }) => !isWin));
    else this.startJackpotsAnimations(true);
  }

  createDenomination() {
    const { betManager } = this.machineEnvironment;
    this.megaJackpotBet = betManager.getBetValue(this.denominations.getDenominationBetId());
    const totalBet = this.megaJackpotBet * betManager.linesCount;
    this.nodes.locked_bet_txt.text = TypeExtensions.toCommaSeparatedString(totalBet);
    this.tooltip.setTooltipDenomination(totalBet);
  }

  updateMegaLock(bet: number, force = false) {
    const isActive = bet >= this.megaJackpotBet;
    if (!force && isActive === this.isMegaActive) return;
    this.isMegaActive = isActive;
    if (isActive) {
      const sound = this.machineEnvironment.soundsScene.findById('unlock_mega_jackpot')?.extractSound();
      sound?.stop();
      sound?.play();
    }
    const state = isActive ? (force ? 'show' : 'unlocked') : 'locked';
    this.megaLockActivator.stop();
    this.megaLockActivator.action = this.nodes.jackpot_locked.postStateMachineEventAndWait(state);
    this.megaLockActivator.start();
  }

  override updateJackpots(keepCounting: boolean) {
    const { jackpotCountingDelta: delta } = this.config;
    const { betManager } = this.machineEnvironment;
    this.parseProgressiveStates(this.currentResponse);
    for (const [id, item] of this.items.entries()) {
      if (item.doNotCount) item.multiplier = this.jackpotsConfig.jackpotMultipliers[id]! * betManager.linesCount;
      const bet = item.doNotCount ? betManager.featureValue : betManager.totalFeatureValue;
      item.curValue = (!keepCounting && item.isWin ? 0 : item.prizePool) + bet * item.multiplier;
      if (keepCounting && !item.isAfterWin) {
        item.prevValue = Math.max(item.prevValue, kit.countedFrom(item.curValue, delta));
      } else {
        item.prevValue = kit.countedFrom(item.curValue, delta);
      }
    }
  }

  protected override createItem(id: number, view: ControlNode) {
    const item = super.createItem(id, view);
    item.doNotCount = id < this.config.staticJackpotsCount;
    return item;
  }

  private get bet() {
    return this.machineEnvironment.betManager.featureValue;
  }

  private onGameStart() {
    this.updateMegaLock(this.bet);
  }

  private onFreeSpinsEnded() {
    this.updateMegaLock(this.bet);
    this.recount();
  }

  private handleSlotEventsBonusFinished() {
    this.run();
  }

  private handleBetEventsBetChanged() {
    this.createDenomination();
    this.updateMegaLock(this.bet);
    this.recount();
  }

  private handleSoundEventsStartFreeSpinsClose() {
    this.updateMegaLock(this.bet);
  }
}
