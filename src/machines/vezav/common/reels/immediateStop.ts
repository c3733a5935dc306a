import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { type Class, service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { ISlotComponent } from '../../../framework/core/components/ISlotComponent';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { GameStateMachineStates } from '../../../framework/core/states/GameStateMachineStates';
import { IWorker } from '../../../framework/core/states/IWorker';
import {
  ITransitionController,
  WorkerTransitionController,
} from '../../../framework/core/states/transitionControllers';
import { TransitionIndex } from '../../../framework/core/states/TransitionIndex';
import { ImmediatelyStopToStop } from '../../../framework/core/states/transitions';
import { WaitForReelsStopAction } from '../../../framework/reels/actions/WaitForReelsStopAction';
import { IMultiReelEngine } from '../../../framework/reels/engine/IReelEngine';

const { IMMEDIATELY_STOP, STOP } = GameStateMachineStates;

/** Says what the machine waits for when the player stops the reels early. */
export interface IImmediatelyStopProvider {
  waitForStopAction: AbstractIntervalAction | undefined;
  /** Makes the action for the stop that begins. */
  setStopAction(): void;
}
export const IImmediatelyStopProvider = service<IImmediatelyStopProvider>('IImmediatelyStopProvider');

/** Waits for the main engine. */
export class Slot307ImmediatelyStopProvider implements IImmediatelyStopProvider {
  waitForStopAction: AbstractIntervalAction | undefined;
  private readonly environment = inject(MachineEnvironment);

  setStopAction() {
    this.waitForStopAction = new WaitForReelsStopAction(this.environment.reelEngine);
  }
}

/** Waits for the first engine that is in sight. */
export class Slot309ImmediatelyStopProvider implements IImmediatelyStopProvider {
  waitForStopAction: AbstractIntervalAction | undefined;
  private readonly multiReelEngine = inject(IMultiReelEngine);

  setStopAction() {
    const engine = this.multiReelEngine.reelEngines.find(({ active }) => active);
    this.waitForStopAction = engine && new WaitForReelsStopAction(engine);
  }
}

/** Waits for the reels that a press has stopped at once. */
export class Slot307ImmediatelyStopWorker implements IWorker {
  private readonly framePulse = inject(IFramePulse);
  private readonly immediatelyStopProvider = inject(IImmediatelyStopProvider);

  async doWorkAsync(token: CancellationToken) {
    const { waitForStopAction: action } = this.immediatelyStopProvider;
    if (action) await withCancellation(ActionExtensions.startActionSafeAsync(this.framePulse, action, token), token);
  }
}

export class ImmediatelyStopComponent extends SlotComponentBase {
  private readonly provider = inject(IImmediatelyStopProvider);

  override subscribe() {
    this.gameStateMachine.getState(IMMEDIATELY_STOP).entering.add(() => this.provider.setStopAction(), this);
  }
}

/** Has a worker wait for the reels after an early stop, in place of the common action. */
export function registerImmediatelyStop(
  builder: ContainerBuilder,
  provider: Class<IImmediatelyStopProvider, []> = Slot307ImmediatelyStopProvider,
) {
  builder.registerType(provider).as(IImmediatelyStopProvider);
  builder.registerType(ImmediatelyStopComponent).as(ISlotComponent);
  builder.registerType(Slot307ImmediatelyStopWorker).as(IWorker, IMMEDIATELY_STOP);
  builder.register(ITransitionController, (scope) => {
    const way = TransitionIndex.create(IMMEDIATELY_STOP, STOP, ImmediatelyStopToStop);
    return new WorkerTransitionController(scope.resolve(IWorker, IMMEDIATELY_STOP), way);
  });
}
