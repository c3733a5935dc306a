import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Signal } from '#core/signals/Signal';
import { IResponseProvider, IStartGameResponseProvider } from '../../core/answers/IResponseProvider';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SpinResponseFeatureExtensions as Features } from '../../net/features/SpinResponseFeatureExtensions';
import { GameFeatureManager } from '../../screen/bets/GameFeatureManager';
import { ProgressiveStateExtensions } from '../progress/ProgressiveStateExtensions';
import { JackpotWinData } from './jackpotRecords';
import { JackpotCheckpointTools } from './jackpotRules';

/** The jackpots of a machine, the lowest first. A jackpot's id is its place in these lists. */
export class JackpotTiers {
  constructor(
    readonly names: readonly string[] = ['mini', 'minor', 'major', 'grand'],
    readonly progressiveIds: readonly number[] = names.map((_, index) => index + 1),
  ) {}
}

export class JackpotDataItem {
  readonly winAmountChanged = new Signal<[amount: number]>();
  private amount = 0;

  constructor(readonly id: number) {}

  get winAmount() {
    return this.amount;
  }

  set winAmount(amount: number) {
    if (amount === this.amount) return;
    this.amount = amount;
    this.winAmountChanged.emit(amount);
  }
}

export interface IJackpotPanelDataProvider {
  readonly items: readonly JackpotDataItem[];
  /** Refreshes the items from the current answer and the bet. */
  update(): void;
}
export const IJackpotPanelDataProvider = service<IJackpotPanelDataProvider>('IJackpotPanelDataProvider');

/** A pot is a multiple of the total bet, or else the prize pool of its progressive state. */
export class JackpotPanelDataProvider implements IJackpotPanelDataProvider {
  protected readonly tiers = inject(JackpotTiers);
  readonly items = this.tiers.names.map((_, id) => new JackpotDataItem(id));
  protected readonly responses = inject(IResponseProvider);
  protected readonly bets = inject(GameFeatureManager);
  private readonly startGame = inject(IStartGameResponseProvider);
  private multipliers: readonly number[] | undefined;

  update() {
    const told = Features.getJackpotFeature(this.responses.current)?.multipliers;
    this.multipliers = told ?? this.multipliers ?? Features.getJackpotFeature(this.startGame.response)?.multipliers;
    for (const item of this.items) item.winAmount = Math.round(this.getAmount(item.id) ?? item.winAmount);
  }

  /** Without a value the amount stays. */
  protected getAmount(id: number): number | undefined {
    const multiplier = this.multipliers?.[id];
    if (multiplier !== undefined) return multiplier * this.bets.totalFeatureValue;
    return ProgressiveStateExtensions.find(this.responses.current, this.tiers.progressiveIds[id]!)?.coinsPrizePool;
  }
}

/** Tells which jackpots an answer has won. A machine whose server tells it otherwise registers a subclass. */
export class WonJackpotsProvider {
  protected readonly tiers = inject(JackpotTiers);

  getWonAmount(response: SpinResponse): number {
    return this.getWonJackpots(response).reduce((sum, { winAmount }) => sum + winAmount, 0);
  }

  getWonJackpots(response: SpinResponse): JackpotWinData[] {
    return this.tiers.progressiveIds.flatMap((stateId, id) => {
      const checkpoint = JackpotCheckpointTools.getJackpotCheckpoint(response, stateId);
      if (!checkpoint) return [];
      const { coinsPrizePool } = ProgressiveStateExtensions.find(response, stateId)!;
      return [new JackpotWinData(id, ProgressiveStateExtensions.valueAsDouble(checkpoint), coinsPrizePool)];
    });
  }
}
