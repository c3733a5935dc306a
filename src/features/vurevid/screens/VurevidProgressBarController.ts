import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import { IVurevidDataService } from '../data/VurevidDataService';
import { VurevidExceptionHandler } from '../data/vurevidReporting';
import { VurevidProgressUiControl } from './vurevidScreenControls';

/** Shows how near the player is to a share of the rewards. */
export class VurevidProgressBarController extends ViewController<VurevidProgressUiControl> {
  private readonly dataService = inject(IVurevidDataService);

  constructor() {
    super({ view: VurevidProgressUiControl, errors: VurevidExceptionHandler });
  }

  protected override async onInitializeAsync() {
    this.refresh();
  }

  refresh() {
    const { currentUser, rewardThreshold } = this.dataService;
    this.view.setProgress(currentUser?.score ?? 0, rewardThreshold);
  }
}
