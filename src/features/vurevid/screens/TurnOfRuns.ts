import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay, withCancellation } from '#core/tasks/tasks';
import { VurevidShowMainScreenEvent } from '../../common/bottomPanel/buttonSources';
import { IVurevidDataService } from '../data/VurevidDataService';
import { VurevidPopupsManager } from '../popups/VurevidPopupsManager';

/** The end of a run may be told a moment after the next one was read. */
const announcementTime = SECOND;

/** Lets an open page of the race pass from one run to the next, after the player has read how the former one ended. */
export class TurnOfRuns {
  private readonly dataService = inject(IVurevidDataService);
  private readonly popupsManager = inject(VurevidPopupsManager);
  private readonly events = inject(IEventAggregator);
  private runId = this.dataService.activeRun?.id;

  /** False while the page's run is still on. */
  async isOverAsync(token: CancellationToken): Promise<boolean> {
    const { activeRun } = this.dataService;
    if (activeRun?.id === this.runId) return false;
    this.runId = activeRun?.id;
    await delay(announcementTime, token);
    await withCancellation(this.popupsManager.runEndTold, token);
    return true;
  }

  /** Closes the page, and opens that of the next run. */
  leave(page: PopupLayoutBase<void>) {
    page.dismiss();
    if (this.dataService.isInitialized) this.events.sendMessage(new VurevidShowMainScreenEvent());
  }
}
