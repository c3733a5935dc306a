import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IPalaceButtonSource } from '../../common/bottomPanel/buttonSources';
import { ReloadPalaceSubStageClickedEvent } from '../../common/inApp/inAppMessages';
import type { DailyQuestsMainPageScreen } from '../../common/quests/DailyQuestsMainPageScreen';

/** The way from the page to the palace, whose stars the quests bring. */
export class PalaceButtonController {
  private readonly contentFeatureStatus = inject.optional(IPalaceButtonSource);
  private readonly events = inject(IEventAggregator);

  constructor(private readonly view: DailyQuestsMainPageScreen) {}

  characterAppeared() {
    if (this.contentFeatureStatus?.isFeatureStateInitialized) this.view.palaceStates_Show();
  }

  /** The palace opens when the page has closed. */
  async openPalaceAsync(token: CancellationToken) {
    const isBonusReady = await this.contentFeatureStatus?.isBonusReadyAsync(token);
    this.view.dismiss();
    this.events.sendMessage(new ReloadPalaceSubStageClickedEvent(isBonusReady));
  }
}
