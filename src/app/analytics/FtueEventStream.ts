import { inject } from '#core/di/inject';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { reporter } from '#framework/services/eventstream/reporters/reporter';
import { ISegmentationClientController } from '#framework/services/switches/SegmentationClientController';
import type { EventValue } from '#net/eventstream/Event';

/** Reports a new player's first steps. */
export class FtueEventStream extends reporter({
  updateFtueTutorialStep: 'updatesTutorial',
  ftuePathAssets: 'ftuePathAssets',
  ftuePathInfo: 'ftuePathFlow',
}) {
  private readonly segmentationClientController = inject(ISegmentationClientController);

  ftuePathStarted(step: EventValue) {
    const percent = this.segmentationClientController.getClientPercent();
    this.eventStream.write(EventStreamEventFactory.ftuePath(step, percent));
  }
}
export { FtueEventStream as IFtueEventStream };
