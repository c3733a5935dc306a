import { ViewController } from '#app/ui/controllers/ViewController';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { handles, on } from '#core/bus/handles';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { CoinsSkuData } from '#framework/api/rewards/skuData';
import { SkuId } from '#framework/enums/SkuId';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { IPetDynamicAssetsProvider } from '../art/PetDynamicAssetsProvider';
import {
  IPrizeGameLauncher,
  IPrizeGameStateManager,
  type PrizeGameState,
  type PrizeNookParams,
  PrizePickerGetSource,
} from '../cave/prizeGames';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { IPetPromoNameReader } from '../data/petNames';
import {
  CloseCorgiCaveGameEvent,
  CorgiGameFinishedEvent,
  DrawPetBallsEvent,
  HideCorgiBallsMilestoneEvent,
  IncreaseBallsBalanceEvent,
  PetLevelUpEvent,
} from '../petMessages';
import { PetPrizeNookUiControl } from './pageControls';

const retryTime = 5 * SECOND;

/** The way into the cave: what can be won there, and how many balls the player has. */
export class PetPrizeNookController extends ViewController<PetPrizeNookUiControl> {
  override readonly handle = handles(
    this,
    on(CloseCorgiCaveGameEvent, this.handleCloseCorgiCaveGameEvent, 'Could not read the cave'),
    on(PetLevelUpEvent, this.handlePetLevelUpEvent),
    on(IncreaseBallsBalanceEvent, ({ amount }) => this.showBalance(this.balance + amount)),
    on(DrawPetBallsEvent, () => this.showBalance(this.prizeNookParams.prizeGameState.balance)),
  );
  private readonly prizeGameStateManager = inject.optional(IPrizeGameStateManager);
  private readonly prizeGameLauncher = inject.optional(IPrizeGameLauncher);
  private readonly petDynamicAssetsProvider = this.owns(inject(IPetDynamicAssetsProvider));
  private readonly petPromoNameReader = inject(IPetPromoNameReader);
  private readonly rewardIconBuilder = injectIconBuilder(IPlainIconFactory);
  private readonly countdown = this.owns(new CountdownWrapper());
  private balance = 0;

  constructor(private readonly prizeNookParams: PrizeNookParams) {
    super({ view: PetPrizeNookUiControl, errors: PetExceptionHandler });
  }

  protected override async createUiControlAsync() {
    const token = this.disposeToken;
    const release = await this.petDynamicAssetsProvider.getReleaseNameConfigAsync(token);
    return this.controls.createAndInitializeAsync(PetPrizeNookUiControl, { parent: this.canvas, token }, release);
  }

  protected override async onInitializeAsync() {
    this.servePresses(this.view.caveButtonClicked, this.onCaveButtonClicked, 'Could not open the cave');
    this.showState(this.prizeNookParams.prizeGameState);
    await guardAsync(this, 'Could not show the big prize', () => this.showBigPrizeAsync());
  }

  async showBigPrizeAsync(): Promise<void> {
    const { lastReward } = this.prizeNookParams.prizeGameState;
    if (lastReward.containsReward(SkuId.Coins)) {
      const coins = lastReward.getRewardByType(CoinsSkuData, SkuId.Coins);
      if (coins) this.view.showCoin(coins.amount);
    } else {
      await this.rewardIconBuilder.buildIconsAsync(this.view.grandPrizePlaceHolder, lastReward);
    }
  }

  async handleCloseCorgiCaveGameEvent(): Promise<void> {
    const state = await this.readStateAsync();
    if (!state) return;
    this.prizeNookParams.prizeGameState = state;
    if (state.isPrizeNookActive) return this.showState(state);
    this.showBalance(state.balance);
    this.view.glowOff();
    this.view.hideCaveAndTimer();
    this.countdown.dispose();
    this.events.sendMessage(new HideCorgiBallsMilestoneEvent());
    this.events.sendMessage(new CorgiGameFinishedEvent());
  }

  async handlePetLevelUpEvent(): Promise<void> {
    try {
      const state = await this.readStateAsync();
      if (!state?.isPrizeNookActive) return;
      this.showBalance(state.balance);
      const coins = state.lastReward.getCoinsAmountExt();
      if (coins > 0) this.view.setCoinsAmount(coins);
    } catch (error) {
      if (!isCanceled(error)) this.log.warn("Couldn't process pet level up event", error);
    }
  }

  private readStateAsync() {
    const name = this.petPromoNameReader.getPromoPrizeNookName();
    return this.prizeGameStateManager?.getStateAsync(name, PrizePickerGetSource.Other, this.disposeToken);
  }

  private showState({ balance, endDate }: PrizeGameState) {
    this.showBalance(balance);
    if (!endDate) return this.countdown.dispose();
    // The server's clock may be a little behind, so it is asked once more.
    const end = Math.max(endDate.getTime(), Date.now() + retryTime);
    this.countdown.initialize(
      (left) => (this.view.nodes.timeText.text = shortTime(left)),
      new Date(end),
      () => this.handleCloseCorgiCaveGameEvent(),
    );
  }

  private showBalance(balance: number) {
    this.balance = balance;
    this.view.setBalanceAmount(balance);
  }

  private async onCaveButtonClicked() {
    await this.prizeGameLauncher?.tryOpenCorgiCaveAsync();
  }
}
