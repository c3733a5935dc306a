import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { WonJackpotsProvider } from '../../framework/components/jackpots/JackpotPanelDataProvider';
import { JackpotWinData } from '../../framework/components/jackpots/jackpotRecords';
import { IJackpotItemsPanel } from '../../framework/components/jackpots/panelItems';
import { SoundEventsStartFreeSpinsClose } from '../../framework/components/popups/popupMessages';
import {
  CheckpointWinTypes,
  ProgressiveStateExtensions,
} from '../../framework/components/progress/ProgressiveStateExtensions';
import { requiredNode } from '../../framework/components/requiredNode';
import type { ProgressiveState, SpinResponse } from '../../framework/core/answers/SpinResponse';
import type { IRunnableSlotComponent } from '../../framework/core/components/ISlotComponent';
import { ListenerSlotComponent } from '../../framework/core/components/SlotComponentBase';
import { FreeSpinsRecoveryData } from '../../framework/core/messages/freeSpinsMessages';
import { SlotEventsBonusFinished } from '../../framework/core/messages/slotMessages';
import { BetEventsBetChanged } from '../../framework/screen/bets/betMessages';
import { CountingJackpotPanelItem } from '../common/countingJackpots';
import { Slot125SlotConfig } from './Slot125SlotConfig';

/** A jackpot pays its pool and a multiple of the bet. */
const jackpotValue = (prizePool: number, multiplier: number, totalBet: number) =>
  Math.round(prizePool + multiplier * totalBet);

/** Each checkpoint of a jackpot tells its multiplier. */
const multiplierOf = ({ checkpoints = [] }: ProgressiveState) => {
  const checkpoint = checkpoints.find(
    ({ winType }) => winType === CheckpointWinTypes.COLLECT_TOTAL_BET_MULTIPLIER_PRIZE,
  );
  return checkpoint && ProgressiveStateExtensions.valueAsDouble(checkpoint);
};

/** All jackpots have checkpoints, so a full state tells the one that is won. */
export class Slot125WonJackpotsProvider extends WonJackpotsProvider {
  override getWonJackpots(response: SpinResponse) {
    const totalBet = response.bet.value * response.linesCount;
    return this.tiers.progressiveIds.flatMap((stateId, id) => {
      const state = ProgressiveStateExtensions.find(response, stateId);
      if (!state || !ProgressiveStateExtensions.isFilled(state)) return [];
      const multiplier = multiplierOf(state) ?? 0;
      return [new JackpotWinData(id, multiplier, jackpotValue(state.coinsPrizePool, multiplier, totalBet))];
    });
  }
}

export class Slot125JackpotPanelItem extends CountingJackpotPanelItem {
  prizePool = 0;

  constructor(
    id: number,
    view: ControlNode,
    readonly progressiveId: number,
    public multiplier: number,
  ) {
    super(id, view);
  }
}

/** Keeps the jackpots counting towards their pools. */
export class Slot125JackpotPanelComponent extends ListenerSlotComponent implements IRunnableSlotComponent {
  readonly handle = handles(
    this,
    on(SlotEventsBonusFinished, this.run),
    on(BetEventsBetChanged, this.onBetChanged),
    on(FreeSpinsRecoveryData, this.recoverFreeSpins),
    on(SoundEventsStartFreeSpinsClose, this.recoverFreeSpins),
  );
  initialFreeSpinsCount = 0;
  private readonly config = inject(Slot125SlotConfig);
  private readonly wonJackpots = inject(WonJackpotsProvider);
  private readonly panel = inject(IJackpotItemsPanel);
  private readonly activator = new ActionActivator(this.machineEnvironment.game.framePulse);
  private items: readonly Slot125JackpotPanelItem[] = [];
  private jackpotHolder!: ControlNode;

  constructor(private readonly jackpotProgressiveIds: readonly number[]) {
    super();
  }

  override initialize() {
    const { slotScene } = this.machineEnvironment;
    this.jackpotHolder = requiredNode(slotScene, ControlNode, 'jackpot_holder');
    this.items = this.jackpotProgressiveIds.map((progressiveId, id) => {
      const view = requiredNode(slotScene, ControlNode, `jackpot_${id}`);
      return new Slot125JackpotPanelItem(id, view, progressiveId, this.config.jackpotMultipliers[id] ?? 0);
    });
    for (const item of this.items) this.panel.addItem(item);
    this.parseProgressiveStates(this.currentResponse);
    this.onBetChanged();
  }
  override subscribe() {
    super.subscribe();
    this.machineEnvironment.slotState.stopFreeSpins.add(this.onFreeSpinsEnded, this);
  }
  override dispose() {
    this.activator.dispose();
    this.panel.dispose();
    super.dispose();
  }

  run() {
    this.parseProgressiveStates(this.currentResponse);
    // A jackpot that was won by the spin before is now far below what it was.
    const hasReset = this.previousResponse && this.wonJackpots.getWonJackpots(this.previousResponse).length;
    this.updateJackpots(!hasReset);
    this.startCounting();
  }
  parseProgressiveStates(response: Pick<SpinResponse, 'progressiveStates'> | undefined) {
    for (const item of response?.progressiveStates ? this.items : []) {
      const state = ProgressiveStateExtensions.find(response, item.progressiveId);
      if (!state) continue;
      item.prizePool = state.coinsPrizePool;
      item.multiplier = multiplierOf(state) ?? item.multiplier;
    }
  }
  updateJackpots(keepCounting: boolean) {
    const { jackpotCountingDelta: delta } = this.config;
    this.activator.end();
    for (const item of this.items) {
      item.curValue = jackpotValue(
        item.prizePool,
        item.multiplier,
        this.machineEnvironment.betManager.totalFeatureValue,
      );
      if (keepCounting) item.prevValue = Math.max(item.prevValue, item.curValue - delta);
      else item.prevValue = item.curValue > delta ? item.curValue - delta : item.curValue / 2;
    }
  }
  onFreeSpinsStarted(count: number) {
    for (const item of this.items) item.prevValue = item.curValue;
    this.initialFreeSpinsCount = count;
    this.jackpotHolder.postStateMachineEvent('default');
    this.jackpotHolder.postStateMachineEvent('default_fs');
    this.startCounting();
  }

  private recoverFreeSpins() {
    this.onFreeSpinsStarted(this.currentResponse.freeSpins.count);
  }
  private onFreeSpinsEnded() {
    this.jackpotHolder.postStateMachineEvent('default');
    this.onBetChanged();
  }
  private onBetChanged() {
    this.updateJackpots(false);
    this.startCounting();
  }
  private startCounting() {
    this.activator.end();
    this.activator.action = new ParallelInterval(this.items.map((item) => item.createCountingAnimation()));
    this.activator.start();
  }
}
