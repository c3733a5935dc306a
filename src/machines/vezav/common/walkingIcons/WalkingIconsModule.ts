import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { ExclusiveState } from '#engine/scene/states/ExclusiveState';
import { ConditionConstants } from '../../../framework/components/conditions/ConditionConstants';
import { IConditionProvider } from '../../../framework/components/conditions/ConditionProvider';
import { ISlotParams } from '../../../framework/core/config/ISlotParams';
import { GameStateMachineStates } from '../../../framework/core/states/GameStateMachineStates';
import { IStateMachineBehavior } from '../../../framework/core/states/IStateMachineBehavior';
import { callInState, IStateMachineStateController } from '../../../framework/core/states/stateControllers';
import { StateMachineBehaviorBase } from '../../../framework/core/states/StateMachineBehaviorBase';
import type { StateMachineBuilder } from '../../../framework/core/states/StateMachineBuilder';
import { AnyResponseTransition, ConditionTransition } from '../../../framework/core/states/transitions';
import { iconIdsOf } from '../../../framework/wins/presentation/winCells';
import { IWalkingIconsController } from './WalkingIconsController';
import { IWalkingIconDataProvider, ViewReelsWalkingIconDataProvider } from './walkingIconsData';

const { IS_WALKING_ICONS, IS_WALKING_ICONS_STICK } = ConditionConstants;
const { FREE_SPIN, MAKE_REQUEST, STOP, STICK_WALKING_ICONS, MOVE_WALKING_ICONS } = GameStateMachineStates;

/** Between two spins the icons stick, and when the answer is in they walk, before the reels stop. */
export class WalkingIconsStateMachineBehavior extends StateMachineBehaviorBase {
  private readonly conditions = inject(IConditionProvider);

  /** `spinState` is "Respin" on a machine whose icons walk in re-spins. */
  constructor(private readonly spinState: string = FREE_SPIN) {
    super();
  }

  override configureStates(builder: StateMachineBuilder, root: ExclusiveState) {
    for (const id of [STICK_WALKING_ICONS, MOVE_WALKING_ICONS]) {
      builder.addResponseState(id).subscribeOnEntered(() => this.sendResponseEvent(root));
    }
  }

  override configureTransitions(builder: StateMachineBuilder) {
    const addWay = (from: string, to: string, isDue: () => boolean) =>
      builder
        .from(from)
        .makeTransitionTo(
          ConditionTransition,
          to,
          (source, target) => new ConditionTransition(source, target, this.responseHolder, isDue),
        );
    addWay(this.spinState, STICK_WALKING_ICONS, () =>
      this.conditions.getCondition(IS_WALKING_ICONS_STICK).isSatisfied(),
    );
    builder.from(STICK_WALKING_ICONS).makeTransitionsOf(this.spinState);
    // The answer is new, so the one before it tells whether icons lie over the reels.
    addWay(MAKE_REQUEST, MOVE_WALKING_ICONS, () =>
      this.conditions.getCondition(IS_WALKING_ICONS).isSatisfied(this.responseHolder.previousResponse),
    );
    builder.from(MOVE_WALKING_ICONS).makeTransitionTo(AnyResponseTransition, STOP);
  }
}

export class StickWalkingIconsStateController extends callInState(
  STICK_WALKING_ICONS,
  IWalkingIconsController,
  (icons, token) => icons.createIconsAsync(token),
) {}
export class MoveWalkingIconsStateController extends callInState(
  MOVE_WALKING_ICONS,
  IWalkingIconsController,
  (icons, token) => icons.moveIconsAsync(token),
) {}

/** Adds the two states. The machine registers its `IWalkingIconsController`, and the conditions that lead to them. */
export class WalkingIconsModule extends Module {
  constructor(private readonly spinState: string = FREE_SPIN) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(WalkingIconsStateMachineBehavior, this.spinState).as(IStateMachineBehavior);
    builder.registerType(MoveWalkingIconsStateController).as(IStateMachineStateController);
    builder.register(
      IWalkingIconDataProvider,
      (scope) => new ViewReelsWalkingIconDataProvider(iconIdsOf(scope.resolve(ISlotParams).wildIcons)),
    );
  }
}
