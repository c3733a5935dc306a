import { inject } from '#core/di/inject';
import type { ILastRequestGuidProvider } from './ILastRequestGuidProvider';
import { SPIN_ROUTE } from './MaasRoutes';
import { IRequestGuidManager } from './RequestGuidManager';
import { IRequestRouteService } from './RequestRouteService';

export class SpinRequestGuidProvider implements ILastRequestGuidProvider {
  private readonly requestGuidManager = inject(IRequestGuidManager);

  getLast() {
    return this.requestGuidManager.getOrCreate(SPIN_ROUTE);
  }
}

export class MaasLastRequestGuidProvider implements ILastRequestGuidProvider {
  private readonly routeService = inject(IRequestRouteService);
  private readonly requestGuidManager = inject(IRequestGuidManager);

  getLast() {
    return this.requestGuidManager.getOrCreate(this.routeService.currentRoute || SPIN_ROUTE);
  }
}
