import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { BaseState } from '#engine/scene/states/BaseState';
import type { ExclusiveState } from '#engine/scene/states/ExclusiveState';
import { ConditionConstants } from '../../../framework/components/conditions/ConditionConstants';
import { IConditionProvider } from '../../../framework/components/conditions/ConditionProvider';
import type { IResponseHolder } from '../../../framework/core/answers/ResponseHolder';
import { ISlotParams } from '../../../framework/core/config/ISlotParams';
import { GameStateMachineStates } from '../../../framework/core/states/GameStateMachineStates';
import { IStateMachineBehavior } from '../../../framework/core/states/IStateMachineBehavior';
import { callInState, IStateMachineStateController } from '../../../framework/core/states/stateControllers';
import { StateMachineBehaviorBase } from '../../../framework/core/states/StateMachineBehaviorBase';
import type { StateMachineBuilder } from '../../../framework/core/states/StateMachineBuilder';
import { AnyResponseTransition, ResponseTransition } from '../../../framework/core/states/transitions';
import { iconIdsOf } from '../../../framework/wins/presentation/winCells';
import { IWalkingIconsController } from './WalkingIconsController';
import { IWalkingIconDataProvider, ViewReelsWalkingIconDataProvider } from './walkingIconsData';

const { IS_WALKING_ICONS, IS_WALKING_ICONS_STICK } = ConditionConstants;
const { FREE_SPIN, MAKE_REQUEST, STOP, STICK_WALKING_ICONS, MOVE_WALKING_ICONS } = GameStateMachineStates;

/** Taken once for each answer, while the icons walk. */
export class WalkingIconsTransition extends ResponseTransition {
  constructor(
    sourceState: BaseState,
    targetState: BaseState,
    responseHolder: IResponseHolder,
    private readonly isDue: () => boolean,
  ) {
    super(sourceState, targetState, responseHolder);
  }
  protected responseEventTest() {
    return !this.responseHolder.shownStates.has(this.targetState.id) && this.isDue();
  }
}

/** Between two free spins the icons stick, and when the answer is in they walk, before the reels stop. */
export class WalkingIconsStateMachineBehavior extends StateMachineBehaviorBase {
  private readonly conditions = inject(IConditionProvider);

  override configureStates(builder: StateMachineBuilder, root: ExclusiveState) {
    for (const id of [STICK_WALKING_ICONS, MOVE_WALKING_ICONS])
      builder.addResponseState(id).subscribeOnEntered(() => this.sendResponseEvent(root));
  }
  override configureTransitions(builder: StateMachineBuilder) {
    const addWay = (from: string, to: string, isDue: () => boolean) =>
      builder
        .from(from)
        .makeTransitionTo(
          WalkingIconsTransition,
          to,
          (source, target) => new WalkingIconsTransition(source, target, this.responseHolder, isDue),
        );
    addWay(FREE_SPIN, STICK_WALKING_ICONS, () => this.conditions.getCondition(IS_WALKING_ICONS_STICK).isSatisfied());
    builder.from(STICK_WALKING_ICONS).makeTransitionsOf(FREE_SPIN);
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
  load(builder: ContainerBuilder) {
    builder.registerType(WalkingIconsStateMachineBehavior).as(IStateMachineBehavior);
    builder.registerType(MoveWalkingIconsStateController).as(IStateMachineStateController);
    builder.register(
      IWalkingIconDataProvider,
      (scope) => new ViewReelsWalkingIconDataProvider(iconIdsOf(scope.resolve(ISlotParams).wildIcons)),
    );
  }
}
