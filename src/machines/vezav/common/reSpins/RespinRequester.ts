import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { type SpinBet, SpinFacade } from '../../../framework/net/spin/SpinFacade';

/** Asks for a re-spin without the state machine, for a machine that shows it by itself. */
export class RespinRequester {
  /** Why the last request has brought no answer. */
  failure: unknown;
  private readonly environment = inject(MachineEnvironment);
  private readonly spinFacade = inject(SpinFacade);
  private gameFeatureManager!: SpinBet;

  initialize(gameFeatureManager: SpinBet) {
    this.gameFeatureManager = gameFeatureManager;
  }

  /** Resolves without a value when the request fails. */
  async doRespinRequest(): Promise<SpinResponse | undefined> {
    const { gameSubType, cancellationTokenSource } = this.environment;
    try {
      return await this.spinFacade.spinAsync(
        this.gameFeatureManager,
        gameSubType.gameSubTypeId,
        newGuid(),
        undefined,
        cancellationTokenSource.token,
      );
    } catch (error) {
      this.failure = error;
      return undefined;
    }
  }
}
