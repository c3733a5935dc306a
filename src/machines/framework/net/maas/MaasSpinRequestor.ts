import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IRequestConfigurationProvider } from '../routes/requestConfigurations';
import { IRequestRouteService } from '../routes/RequestRouteService';
import { IRequestStateMachine } from '../routes/RequestStateMachine';
import { ResponseAdapterService } from '../spin/ResponseAdapterService';
import { ServerSpinRequestor } from '../spin/ServerSpinRequestor';

/** Asks for the spins of a server-configured machine, each on the route that the answer before has named. */
export class MaasSpinRequestor extends ServerSpinRequestor {
  private readonly requestStateMachine = inject(IRequestStateMachine);
  private readonly configurations = inject(IRequestConfigurationProvider);
  private readonly routeService = inject(IRequestRouteService);
  private readonly adapter = inject(ResponseAdapterService);

  protected async requestAsync(token: CancellationToken) {
    const request = this.configurations.getRequest(this.routeService.nextRoute);
    await this.requestStateMachine.moveNextToNextStateAsync(token);
    // The chain has told of its failure already.
    const answer = await request.result.catch(() => undefined);
    return answer && this.adapter.spinResponseOf(answer);
  }
}
