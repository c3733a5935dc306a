import { inject } from '#core/di/inject';
import { type Service, service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IReSpinsController } from './IReSpinsController';

export interface IRespinsInfoProvider {
  /** Returns nothing outside re-spins. */
  getCurrentMode(): { readonly mode: string; readonly engineMode: number } | undefined;
}
export const IRespinsInfoProvider = service<IRespinsInfoProvider>('IRespinsInfoProvider');

/** What one mode of re-spins does at one moment of a series. A machine registers it as the role of that moment. */
export interface IReSpinsModeProcessor {
  readonly reSpinType: string;
  processAsync(token: CancellationToken): Promise<void>;
}

const role = (name: string) => service<IReSpinsModeProcessor>(name);
export const IReSpinsPreProcessor = role('IReSpinsPreProcessor');
export const IBeginReSpinsProcessor = role('IBeginReSpinsProcessor');
export const IReSpinsProcessor = role('IReSpinsProcessor');
export const IRetriggerReSpinsProcessor = role('IRetriggerReSpinsProcessor');
export const IEndReSpinsProcessor = role('IEndReSpinsProcessor');
export const IRecoveryReSpinsProcessor = role('IRecoveryReSpinsProcessor');

/** Runs, of the processors of one role, that of the current mode. */
export abstract class ReSpinsWithModesProcessorBase {
  protected abstract readonly processors: readonly IReSpinsModeProcessor[];
  private readonly infoProvider = inject(IRespinsInfoProvider);

  async processAsync(token: CancellationToken) {
    const mode = this.infoProvider.getCurrentMode()?.mode;
    await this.processors.findLast(({ reSpinType }) => reSpinType === mode)?.processAsync(token);
  }
}

const processorOf = (type: Service<IReSpinsModeProcessor>) =>
  class extends ReSpinsWithModesProcessorBase {
    readonly processors = inject.all(type);
  };
export class ReSpinsPreProcessor extends processorOf(IReSpinsPreProcessor) {}
export class BeginReSpinsProcessor extends processorOf(IBeginReSpinsProcessor) {}
export class ReSpinsProcessor extends processorOf(IReSpinsProcessor) {}
export class RetriggerReSpinsProcessor extends processorOf(IRetriggerReSpinsProcessor) {}
export class EndReSpinsProcessor extends processorOf(IEndReSpinsProcessor) {}
export class RecoveryReSpinsProcessor extends processorOf(IRecoveryReSpinsProcessor) {}

const stepOf = (processor: ReSpinsWithModesProcessorBase) => (token: CancellationToken) =>
  processor.processAsync(token);

/** Leaves each step of a series to its role. */
export class ReSpinsWithModesController implements IReSpinsController {
  readonly preProcessAsync = stepOf(inject(ReSpinsPreProcessor));
  readonly beginAsync = stepOf(inject(BeginReSpinsProcessor));
  readonly processAsync = stepOf(inject(ReSpinsProcessor));
  readonly retriggerAsync = stepOf(inject(RetriggerReSpinsProcessor));
  readonly endAsync = stepOf(inject(EndReSpinsProcessor));
  readonly recoveryAsync = stepOf(inject(RecoveryReSpinsProcessor));
}
