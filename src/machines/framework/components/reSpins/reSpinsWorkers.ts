import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { IWorker } from '../../core/states/IWorker';
import { workerOn } from '../workers/workerOn';
import { IReSpinsController } from './IReSpinsController';

const step = (name: keyof IReSpinsController) =>
  workerOn(IReSpinsController, (controller, token) => controller[name](token));

export class ReSpinsPreProcessWorker extends step('preProcessAsync') {}
export class ReSpinsBeginWorker extends step('beginAsync') {}
export class ReSpinsProcessWorker extends step('processAsync') {}
export class ReSpinsRetriggerWorker extends step('retriggerAsync') {}
export class ReSpinsEndWorker extends step('endAsync') {}
export class ReSpinsRecoveryWorker extends step('recoveryAsync') {}

/** The state "Respin" also follows the beginning and the recovery of a series, when no re-spin has been played yet. */
export class PlayedReSpinWorker implements IWorker {
  private readonly responseProvider = inject(IResponseProvider);
  private readonly reSpinsController = inject(IReSpinsController);

  async doWorkAsync(token: CancellationToken) {
    const { current, previous } = this.responseProvider;
    if (!previous?.reSpinCount) return;
    await this.reSpinsController.processAsync(token);
    if (current.reSpinCount >= previous.reSpinCount) await this.reSpinsController.retriggerAsync(token);
  }
}
