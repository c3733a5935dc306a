import { inject } from '#core/di/inject';
import { IVurevidDataService } from './VurevidDataService';
import { VurevidMainScreenState } from './vurevidTypes';

export class VurevidControllerHelper {
  private readonly dataService = inject(IVurevidDataService);

  getMainScreenState(): VurevidMainScreenState {
    const run = this.dataService.activeRun;
    return run?.runIsActive ? VurevidMainScreenState.Usual : VurevidMainScreenState.MissionIsInactive;
  }
}
export { VurevidControllerHelper as IVurevidControllerHelper };
