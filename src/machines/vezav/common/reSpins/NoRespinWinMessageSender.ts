import { ReSpinsActivityEngineDetector } from '../../../framework/components/detectors/activityDetectors';
import { ReSpinsWinMessageComponent } from '../../../framework/components/reSpins/ReSpinsWinMessageComponent';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';

/** Tells no win of a re-spin. That of the whole series follows when its end has been shown. */
export class NoRespinWinMessageSender extends ReSpinsWinMessageComponent {
  private readonly reSpins = new ReSpinsActivityEngineDetector();

  protected override isSilent(current: SpinResponse, previous?: SpinResponse) {
    return this.reSpins.isActive(undefined, current, previous);
  }
}
