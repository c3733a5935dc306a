import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Random } from '#core/Random';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { ExclusiveState } from '#engine/scene/states/ExclusiveState';
import * as kit from '../../kit';

const { GOOD_FORTUNE, MAKE_REQUEST, STOP } = kit.GameStateMachineStates;

/** A spin that has won much, or what will win more. Spins of a series are not announced. */
export class Slot268ConditionRegistrar extends kit.conditionRegistrar({
  GoodFortune: (response, previous) => {
    const isInSeries = !!previous && (previous.reSpinCount > 0 || previous.freeSpins.count > 0);
    const totalBet = response.bet.value * response.linesCount;
    const isGood = response.isScatter || response.reSpinCount > 0 || response.winAmount > 10 * totalBet;
    return !isInSeries && isGood;
  },
  [kit.ConditionConstants.IS_WALKING_ICONS]: new kit.IsReSpins(),
  [kit.ConditionConstants.IS_WALKING_ICONS_STICK]: new kit.IsReSpins(),
}) {}

export class Slot268GoodFortuneUiControl {
  private readonly node = kit.requiredNode(
    inject(kit.ISlotSceneProvider).slotScene,
    ControlNode,
    'good_fortune_animation',
  );

  getShowAction() {
    return this.node.postStateMachineEventAndWait('show');
  }
}

export class Slot268GoodFortuneController {
  private readonly goodFortuneUiControl = inject(Slot268GoodFortuneUiControl);

  getShowAction() {
    return this.goodFortuneUiControl.getShowAction();
  }
}

export class Slot268GoodFortuneStateController extends kit.StateMachineStateControllerBase {
  readonly stateName = GOOD_FORTUNE;
  private readonly fortuneController = inject(Slot268GoodFortuneController);

  getStateEnterAction() {
    return this.fortuneController.getShowAction();
  }
}

export interface IGoodFortuneFeature {
  /** Draws anew each time it is read. */
  readonly isFeatureActive: boolean;
  isAvailable(): boolean;
}
export const IGoodFortuneFeature = service<IGoodFortuneFeature>('IGoodFortuneFeature');

export class Slot268GoodFortuneFeature implements IGoodFortuneFeature {
  private readonly conditions = inject(kit.IConditionProvider);
  private readonly random = new Random();

  constructor(
    /** This is in percent. */
    private readonly probability = 50,
  ) {}

  get isFeatureActive() {
    return this.random.next(100) < this.probability && this.isAvailable();
  }

  isAvailable() {
    return this.conditions.getCondition('GoodFortune').isSatisfied();
  }
}

/** Announces a good spin while the reels still turn. */
export class Slot268GoodFortuneStateMachineBehavior extends kit.StateMachineBehaviorBase {
  private readonly feature = inject(IGoodFortuneFeature);

  override configureStates(builder: kit.StateMachineBuilder, root: ExclusiveState) {
    builder.addResponseState(GOOD_FORTUNE).subscribeOnEntered(() => this.sendResponseEvent(root));
  }

  override configureTransitions(builder: kit.StateMachineBuilder) {
    builder
      .from(MAKE_REQUEST)
      .makeTransitionTo(
        kit.ConditionTransition,
        GOOD_FORTUNE,
        (source, target) =>
          new kit.ConditionTransition(source, target, this.responseHolder, () => this.feature.isFeatureActive),
      );
    builder.from(GOOD_FORTUNE).makeTransitionTo(kit.AnyResponseTransition, STOP);
  }
}
