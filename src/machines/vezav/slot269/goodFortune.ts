import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ExclusiveState } from '#engine/scene/states/ExclusiveState';
import * as kit from '../../kit';
import { goodFortuneScene } from './Slot269.scene';

const { MAKE_REQUEST, STOP } = kit.GameStateMachineStates;
const GOOD_FORTUNE = 'GoodFortune';

export interface IGoodFortuneController {
  loadAsync(token: CancellationToken): Promise<void>;
  getAnimationActions(): AbstractAction;
}
export const IGoodFortuneController = service<IGoodFortuneController>('IGoodFortuneController');

/** The answer starts re-spins. */
export class RequestToGoodFortune extends kit.partTransition(
  ({ reSpinCount }, { previousResponse }) => reSpinCount > 0 && !previousResponse?.reSpinCount,
) {}

/** Puts a state between such an answer and the stop of the reels. */
export class Slot269StateMachineBehavior extends kit.StateMachineBehaviorBase {
  override configureStates(builder: kit.StateMachineBuilder, root: ExclusiveState) {
    builder.addResponseState(GOOD_FORTUNE).subscribeOnEntered(() => this.sendResponseEvent(root));
  }

  override configureTransitions(builder: kit.StateMachineBuilder) {
    builder.from(MAKE_REQUEST).makeTransitionTo(RequestToGoodFortune, GOOD_FORTUNE);
    builder.from(GOOD_FORTUNE).makeTransitionTo(kit.AnyResponseTransition, STOP);
  }
}

export class GoodFortuneUiControl extends ui(SceneUiControlBase, goodFortuneScene) {}

/** Announces the re-spins over the turning reels. Its scene is loaded when it is first needed. */
export class GoodFortuneController implements IGoodFortuneController {
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private control: GoodFortuneUiControl | undefined;

  async loadAsync(token: CancellationToken) {
    const parent = kit.requiredNode(this.scenes.slotScene, ContainerNode, 'good_fortune_holder');
    this.control ??= await this.controls.createAndInitializeAsync(GoodFortuneUiControl, { parent, token });
  }

  getAnimationActions(): AbstractAction {
    const node = this.control?.rootNode;
    if (!node) return new EmptyIntervalAction();
    const hide = new FuncIntervalAction(() => node.postStateMachineEvent('default'));
    return new SequenceInterval([node.postStateMachineEventAndWait('show'), hide]);
  }
}

export class GoodFortuneLoadTransitionController extends kit.callOnTransition(
  MAKE_REQUEST,
  GOOD_FORTUNE,
  RequestToGoodFortune,
  IGoodFortuneController,
  (controller, token) => controller.loadAsync(token),
) {}

export class GoodFortuneStopTransitionController extends kit.TransitionControllerBase {
  private readonly controller = inject(IGoodFortuneController);
  private readonly actionProviders = inject.all(kit.ISlotActionProvider);

  getTransitionIndex() {
    return kit.TransitionIndex.create(GOOD_FORTUNE, STOP, kit.AnyResponseTransition);
  }

  buildTransitionAction() {
    const stops = new SequenceInterval(this.actionProviders.map((provider) => provider.getAction()));
    return new SequenceInterval([this.controller.getAnimationActions(), stops]);
  }
}
