import { inject } from '#core/di/inject';
import { CloudUserSettings } from '#framework/enums/CloudUserSettings';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';

const key = CloudUserSettings.Challenges2IndicatorSwipeTooltipPassed;

export class QuestIndicatorUserSettingsProvider {
  private readonly settings = inject(IUserSettingProvider);

  get userKnowsHowToSwipe() {
    return !!this.settings.get(Boolean, key);
  }

  saveUserKnowsHowToSwipe() {
    if (!this.userKnowsHowToSwipe) this.settings.put(key, true);
  }
}
