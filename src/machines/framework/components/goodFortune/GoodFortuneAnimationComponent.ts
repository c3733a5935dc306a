import { Random } from '#core/Random';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { DeferredIntervalAction } from '../../core/states/actions';
import { GameStateMachineStates as States } from '../../core/states/GameStateMachineStates';
import type { GameTransition } from '../../core/states/GameTransition';
import { Jackpot } from '../jackpots/jackpotRules';
import { requiredNode } from '../requiredNode';

/** Now and then announces a good spin while the reels still turn. */
export class GoodFortuneAnimationComponent extends SlotComponentBase {
  private readonly random = new Random();

  /** The probability is in percent. */
  constructor(
    protected readonly probability = 50,
    protected readonly minimalWinMultiplier = 10,
  ) {
    super();
  }

  /** By now every other component has set its actions. */
  slotStarted() {
    this.addAnimationOnTransition(this.getStateMachineInternal().getWay(States.MAKE_REQUEST, States.STOP));
  }

  protected getStateMachineInternal() {
    return this.gameStateMachine;
  }

  protected addAnimationOnTransition(transition: GameTransition) {
    const announcement = new DeferredIntervalAction(() => (this.isStart() ? this.createAnnouncement() : undefined));
    transition.action = new SequenceInterval(transition.action ? [announcement, transition.action] : [announcement]);
  }

  protected createAnnouncement(): AbstractAction {
    const node = requiredNode(this.machineEnvironment.gameScene, ControlNode, 'good_fortune');
    return new SequenceInterval([
      node.postStateMachineEventAndWait('anim'),
      new FuncIntervalAction(() => node.postStateMachineEvent('default'), true),
    ]);
  }

  protected isStartByProbability() {
    return this.random.next(100) < this.probability;
  }

  protected isStartByWinAmount({ winAmount }: SpinResponse) {
    return winAmount > this.machineEnvironment.betManager.totalFeatureValue * this.minimalWinMultiplier;
  }

  protected isStartByFreeSpins({ freeSpins }: SpinResponse, previous: SpinResponse | undefined) {
    return freeSpins.count > 0 && !previous?.freeSpins.count;
  }

  protected isStartByBonusGame({ isBonus }: SpinResponse) {
    return isBonus;
  }

  protected isStartByJackpot({ progressiveStates = [] }: SpinResponse) {
    return progressiveStates.some(({ checkpoints }) =>
      checkpoints?.some(({ winType }) => winType === Jackpot.COLLECT_TOTAL_BET_MULTIPLIER_PRIZE),
    );
  }

  protected isStart() {
    const response = this.currentResponse;
    const isGood =
      this.isStartByWinAmount(response) ||
      this.isStartByFreeSpins(response, this.previousResponse) ||
      this.isStartByBonusGame(response) ||
      this.isStartByJackpot(response);
    return isGood && this.isStartByProbability();
  }
}
