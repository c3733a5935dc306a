import { errorPopup } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { PressedDownloads } from '#app/ui/overlay/PressedDownloads';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Handle } from '#core/tasks/Handle';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { RunZirirUvireClickedEvent, RunZirirUvireEvent, ZirirUvireMapWasClosedEvent } from './data/zirirUvireModels';
import { IZirirUvireService } from './data/ZirirUvireService';
import { ZirirUvireExceptionHandler, ZirirUvireGate } from './data/zirirUvireServices';

/** Opens the map over the machine, and tells the panel and the widget when it has closed. */
export class ZirirUvireLauncher {
  readonly handleError = errorPopup(ZirirUvireExceptionHandler);
  private readonly gate = inject(ZirirUvireGate);
  private readonly service = inject(IZirirUvireService);
  private readonly popups = inject(IPopupQueue);
  private readonly downloads = inject(PressedDownloads);
  private readonly events = inject(IEventAggregator);
  private readonly listening = listens(
    this,
    on(RunZirirUvireEvent, () => this.openAsync(BlockingActionSource.AsyncPopup), 'Could not open the heist'),
    on(RunZirirUvireClickedEvent, () => this.openAsync(BlockingActionSource.UserClick), 'Could not open the heist'),
  );

  private async openAsync(source: BlockingActionSource) {
    using _ = new Handle(() => this.events.sendMessage(new ZirirUvireMapWasClosedEvent()));
    if (!this.gate.isFeatureReady) return;
    const [{ ZirirUvireSubStage }, progressInfo] = await this.downloads.coverAsync(
      Promise.all([import('./map/ZirirUvireSubStage'), this.service.refreshAsync()]),
    );
    if (!progressInfo) return;
    const order = { type: BlockingActionCommandType.ZirirUvire_SubStage, source, overlay: true, mutes: true };
    await this.popups.openSubStageAsync(order, ZirirUvireSubStage, progressInfo);
  }
}
