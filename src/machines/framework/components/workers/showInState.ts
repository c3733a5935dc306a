import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { IStateMachineStateController, WorkerStateMachineController } from '../../core/states/stateControllers';
import { type WorkerReference, inSequence } from './compositeWorkers';

/** Makes the workers, one after another, what the machine shows in the state. */
export function showInState(builder: ContainerBuilder, state: string, ...workers: WorkerReference[]) {
  builder.register(IStateMachineStateController, (scope) =>
    scope.create(WorkerStateMachineController, scope.create(inSequence(...workers)), state),
  );
}
