import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { Slot277AverageBetProvider } from './bets';
import { Slot277ScatterDataProvider } from './gifts';
import { slot277Scene } from './Slot277.scene';
import {
  BetMultiplierInfo,
  FreeSpinsGift,
  Slot277ConditionConstants,
  Slot277FreeSpinsModeConfig,
  Slot277SuperFreeSpinsConfig,
} from './Slot277Config';

// The panel above the reels tells during free spins what they are played for.

type PanelState = 'hide' | 'plain' | 'boxes' | 'wilds' | 'spins' | 'wins' | 'super';
const stateOfGift: Readonly<Record<FreeSpinsGift, PanelState>> = {
  [FreeSpinsGift.None]: 'plain',
  [FreeSpinsGift.Boxes]: 'boxes',
  [FreeSpinsGift.Wilds]: 'wilds',
  [FreeSpinsGift.Spins]: 'spins',
  [FreeSpinsGift.Wins]: 'wins',
};

export interface IFreeSpinsTopPanelScreen {
  setPanelState(state: PanelState): void;
  setFreeSpinPrize(amount: number): void;
  setFreeSpinsCounter(count: number): void;
  setFreeSpinsMultiplier(multiplier: number): void;
  setBetValue(value: number): void;
  setWildsCounter(count: number): void;
}
export const IFreeSpinsTopPanelScreen = service<IFreeSpinsTopPanelScreen>('IFreeSpinsTopPanelScreen');

export class FreeSpinsTopPanelScreen implements IFreeSpinsTopPanelScreen {
  private readonly nodes = kit.slotNodes(slot277Scene);

  setPanelState(state: PanelState) {
    this.nodes.free_spins_panel.postStateMachineEvent(state);
  }

  setFreeSpinPrize(amount: number) {
    this.nodes.free_spins_prize_txt.text = TypeExtensions.toCommaSeparatedString(amount);
  }

  setFreeSpinsCounter(count: number) {
    this.nodes.free_spins_txt.text = String(count);
  }

  setFreeSpinsMultiplier(multiplier: number) {
    this.nodes.free_spins_multiplier_txt.text = String(multiplier);
  }

  setBetValue(value: number) {
    this.nodes.free_spins_bet_txt.text = TypeExtensions.toCommaSeparatedString(value);
  }

  setWildsCounter(count: number) {
    this.nodes.free_spins_wilds_txt.text = String(count);
  }
}

export interface IFreeSpinsTopPanelDataProvider {
  getTopPanelState(): PanelState;
  /** Returns what the free spins have won so far. */
  getWinAmount(): number;
  getFreeSpinsCounter(): number;
  getMultiplier(): number;
  getFeatureBetValue(): number;
  /** Returns how many wilds the free spins have added so far. */
  getFreeSpinsWildsCounter(): number;
}
export const IFreeSpinsTopPanelDataProvider = service<IFreeSpinsTopPanelDataProvider>('IFreeSpinsTopPanelDataProvider');

export class FreeSpinsTopPanelDataProvider implements IFreeSpinsTopPanelDataProvider {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly freeSpinsLeft = inject(kit.FreeSpinsLeft);
  private readonly bets = inject(kit.GameFeatureManager);
  private readonly averageBet = inject(Slot277AverageBetProvider);
  private readonly gifts = inject(Slot277ScatterDataProvider);
  private readonly modes = inject(Slot277FreeSpinsModeConfig);
  private readonly superMode = inject(Slot277SuperFreeSpinsConfig);

  getTopPanelState() {
    return this.isSuper ? 'super' : stateOfGift[this.gifts.getPopupData().gift];
  }

  getWinAmount() {
    return this.responses.current.freeSpinsAmount;
  }

  getFreeSpinsCounter() {
    return this.freeSpinsLeft.count;
  }

  getMultiplier() {
    return this.betInfo.multiplier;
  }

  getFeatureBetValue() {
    return this.betInfo.totalBet;
  }

  getFreeSpinsWildsCounter() {
    return this.gifts.getPopupData().wildsAdded;
  }

  private get isSuper() {
    return this.responses.current.freeSpinModeId === this.superMode.superFreeSpinModeId;
  }

  private get betInfo() {
    const { freeSpinModeId, freeSpins } = this.responses.current;
    if (freeSpinModeId === this.modes.defaultFreeSpinModeId && !freeSpins.count) return BetMultiplierInfo.EMPTY;
    const { gift, amount } = this.gifts.getPopupData();
    const bet = (this.isSuper && this.averageBet.getTotalAverageBet()) || this.bets.totalFeatureValue;
    return new BetMultiplierInfo(bet, gift === FreeSpinsGift.Wins ? amount : 1);
  }
}

export class FreeSpinsTopPanelController {
  private readonly dataProvider = inject(IFreeSpinsTopPanelDataProvider);
  private readonly screen = inject(IFreeSpinsTopPanelScreen);

  show() {
    this.screen.setPanelState(this.dataProvider.getTopPanelState());
  }

  hide() {
    this.screen.setPanelState('hide');
  }
}

/** Makes a worker that shows one value on the panel. */
const panelWorker = (show: (screen: IFreeSpinsTopPanelScreen, data: IFreeSpinsTopPanelDataProvider) => void) =>
  class implements kit.IWorker {
    readonly screen = inject(IFreeSpinsTopPanelScreen);
    readonly dataProvider = inject(IFreeSpinsTopPanelDataProvider);

    async doWorkAsync(_token?: CancellationToken) {
      show(this.screen, this.dataProvider);
    }
  };

export class TopPanelWinResetWorker extends panelWorker((screen) => screen.setFreeSpinPrize(0)) {}
export class TopPanelFreeSpinsCounterWorker extends panelWorker((screen, data) =>
  screen.setFreeSpinsCounter(data.getFreeSpinsCounter()),
) {}
export class FreeSpinsMultiplierWorker extends panelWorker((screen, data) =>
  screen.setFreeSpinsMultiplier(data.getMultiplier()),
) {}
export class TopPanelBetValueWorker extends panelWorker((screen, data) =>
  screen.setBetValue(data.getFeatureBetValue()),
) {}
export class TopPanelWildsCounterWorker extends panelWorker((screen, data) =>
  screen.setWildsCounter(data.getFreeSpinsWildsCounter()),
) {}

export class TopPanelPrizeWorker extends panelWorker((screen, data) => screen.setFreeSpinPrize(data.getWinAmount())) {}
/** A spin that has won nothing leaves the prize as it is. */
export class TopPanelLastWinWorker extends kit.onCondition(
  Slot277ConditionConstants.IS_LAST_FREE_SPIN_WINS,
  TopPanelPrizeWorker,
) {}

/** Counts the free spins that are left. Until the series has won something, the last one counts as still to play. */
export class TopPanelRemainingSpinsWorker implements kit.IWorker {
  private readonly screen = inject(IFreeSpinsTopPanelScreen);
  private readonly dataProvider = inject(IFreeSpinsTopPanelDataProvider);
  private readonly responseProvider = inject(kit.IResponseProvider);

  async doWorkAsync() {
    const { totalFreeSpins, currentFreeSpins } = this.responseProvider.current;
    const unpaid = this.dataProvider.getWinAmount() ? 0 : 1;
    this.screen.setFreeSpinsCounter(totalFreeSpins - currentFreeSpins + unpaid);
  }
}

export class TopPanelShowWorker extends kit.workerOn(FreeSpinsTopPanelController, (panel) => panel.show()) {}
export class TopPanelHideWorker extends kit.workerOn(FreeSpinsTopPanelController, (panel) => panel.hide()) {}

/** The pots that stand in the place of the panel while no free spins run. */
export class TopPanelJackpotWinView {
  private readonly items: readonly ControlNode[];

  constructor(private readonly topPanelScene: ControlNode) {
    this.items = topPanelScene.findAllByPattern('jackpot_item_win_{0}');
  }

  setState(state: 'show' | 'hide') {
    this.topPanelScene.postStateMachineEvent(state);
  }

  async playWinAnimation(index: number, token?: CancellationToken) {
    await this.items[index]?.postStateMachineEventAsync('anim', token);
  }
}
