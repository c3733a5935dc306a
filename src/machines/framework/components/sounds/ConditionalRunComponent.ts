import { inject } from '#core/di/inject';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { RandomWinSoundComponent } from '../../wins/sounds/winSounds';
import { ConditionConstants } from '../conditions/ConditionConstants';
import { IConditionProvider } from '../conditions/ConditionProvider';

/** Cheers when the machine's condition "RANDOM_SOUND_PLAY" holds, whatever the size of the win. */
export class ConditionalRunComponent extends RandomWinSoundComponent {
  private readonly condition = inject(IConditionProvider).getGenericCondition(ConditionConstants.RANDOM_SOUND_PLAY);

  override canRun(response: SpinResponse) {
    return this.condition.isSatisfied(response);
  }
}
