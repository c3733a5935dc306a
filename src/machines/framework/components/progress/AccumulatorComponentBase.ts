import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { MultipleFactoredLazyAction } from '#engine/scene/actions/MultipleFactoredLazyAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { requiredNode } from '../requiredNode';
import type { IAccumulator } from './progresses';
import { ProgressiveStateExtensions } from './ProgressiveStateExtensions';

export class AccumulatorConfig {
  nodePattern = 'accumulator_{0}';
  /** The steps between empty and full that the art shows. */
  stepsCount = 4;
}

/** A chest or pot that grows with the progressive state of its id. */
export class AccumulatorComponentBase extends SlotComponentBase implements IAccumulator {
  protected node!: ControlNode;
  private shownStep = 0;

  constructor(
    readonly accumulatorId = 0,
    protected readonly accumulatorConfig = new AccumulatorConfig(),
  ) {
    super();
  }

  get isWinState() {
    return ProgressiveStateExtensions.isFilled(this.stateIn(this.currentResponse));
  }

  /** The step that the node shows. */
  get previousStep() {
    return this.shownStep;
  }

  /** An answer that says nothing of the accumulator leaves it as it is. The last step is for the full one alone. */
  get currentStep() {
    const state = this.stateIn(this.currentResponse);
    if (!state?.progressiveSize) return this.shownStep;
    return Math.floor(this.accumulatorConfig.stepsCount * Math.min(1, state.currentProgress / state.progressiveSize));
  }

  override initialize() {
    const id = this.accumulatorConfig.nodePattern.replace('{0}', String(this.accumulatorId));
    this.node = requiredNode(this.machineEnvironment.gameScene, ControlNode, id);
    this.shownStep = this.isWinState ? 0 : this.currentStep;
    this.node.postStateMachineEvent(`step_${this.shownStep}_static`);
  }

  /** Empties it where it has paid since it was last shown. */
  getResetAction() {
    return this.when(
      () => this.currentStep < this.shownStep,
      () => this.toStep(0, 'step_0_static'),
    );
  }

  getActivateAction() {
    return this.when(
      () => this.isUpdatedState,
      () => this.toStep(this.currentStep, `step_${this.currentStep}`),
    );
  }

  getWinAction() {
    return this.when(
      () => true,
      () => this.toStep(0, 'win'),
    );
  }

  protected get isUpdatedState() {
    return this.currentStep !== this.previousStep;
  }

  protected stateIn(response: SpinResponse) {
    return ProgressiveStateExtensions.find(response, this.accumulatorId);
  }

  private toStep(step: number, state: string) {
    this.shownStep = step;
    return state;
  }

  private when(isDue: () => boolean, stateOf: () => string) {
    return new MultipleFactoredLazyAction(() =>
      isDue() ? this.node.postStateMachineEventAndWait(stateOf()) : new EmptyIntervalAction(),
    );
  }
}

/** An accumulator that shows itself after each spin, on a machine without a progress controller. */
export class AccumulatorComponent extends AccumulatorComponentBase {
  run(token: CancellationToken) {
    const action = this.isWinState
      ? this.getWinAction()
      : new SequenceInterval([this.getResetAction(), this.getActivateAction()]);
    return ActionExtensions.startActionAsync(this.node, action, token);
  }
}
