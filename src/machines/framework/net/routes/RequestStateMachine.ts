import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IRequestDtoProvider } from './requestBodies';
import { IRequestConfigurationProvider } from './requestConfigurations';
import { IRequestRouteService } from './RequestRouteService';

/** Sends the request of the route that the last answer named. */
export class RequestStateMachine {
  private readonly routeService = inject(IRequestRouteService);
  private readonly configurations = inject(IRequestConfigurationProvider);
  private readonly bodies = inject(IRequestDtoProvider);

  async moveNextToNextStateAsync(token?: CancellationToken) {
    const route = this.routeService.nextRoute;
    await this.configurations.getRequest(route).executeAsync(this.bodies.getDto(route), token);
  }
}
export { RequestStateMachine as IRequestStateMachine };
