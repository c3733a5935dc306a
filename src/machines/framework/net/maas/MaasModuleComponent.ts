import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { MaasRoutes, MaasUpdateRouteEvent } from '../routes/MaasRoutes';
import { RequestRouteService } from '../routes/RequestRouteService';
import { ISpinResponseWrapper } from '../spin/SpinResponseWrapper';

const paidRoutes: readonly string[] = [MaasRoutes.SPIN, MaasRoutes.POWER_PLAY_SPIN];

/** Sets the first route of a server-configured machine, and those named from outside. On others it marks a place. */
export class MaasModuleComponent extends SlotComponentBase {
  private readonly routeService = inject.optional(RequestRouteService);
  private readonly responseWrapper = inject(ISpinResponseWrapper);
  readonly listening = listens(this, on(MaasUpdateRouteEvent, this.updateRoute));

  override initialize() {
    this.routeService?.pushNext(this.responseWrapper.gameResponse.route?.alias ?? MaasRoutes.SPIN);
  }

  /** A series that runs keeps its route, or the server would refuse its next step. */
  private updateRoute({ route }: MaasUpdateRouteEvent) {
    const { routeService } = this;
    if (routeService && paidRoutes.includes(routeService.nextRoute)) routeService.pushNext(route);
  }
}
