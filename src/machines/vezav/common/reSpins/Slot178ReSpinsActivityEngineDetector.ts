import { ReSpinsActivityEngineDetector } from '../../../framework/components/detectors/activityDetectors';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';

/** Also tells when sticky icons fill the whole screen. */
export class Slot178ReSpinsActivityEngineDetector extends ReSpinsActivityEngineDetector {
  constructor(private readonly totalCellsCount: number) {
    super();
  }

  isFullSlot(response: SpinResponse) {
    return this.getStickyCount(response) >= this.totalCellsCount;
  }

  protected getStickyCount({ stickyIndexes }: SpinResponse) {
    return stickyIndexes.length;
  }
}
