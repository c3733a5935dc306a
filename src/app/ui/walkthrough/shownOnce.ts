import { inject } from '#core/di/inject';
import { IUserSettingProvider, type UserSettingKey } from '#framework/services/settings/IUserSettingProvider';

type Id = string | number | undefined;
export type ShownOnceChecker<Save extends string, Check extends string> = Record<Save, (id: Id) => void> &
  Record<Check, (id: Id) => boolean>;

/**
 * Remembers, on the server, the last run or cycle for which something was shown. The two texts name the operations:
 * `class HowToPopupChecker extends shownOnce(CloudUserSettings.X, 'saveHowToPopupShown', 'checkHowToPopupShown') {}`
 */
export function shownOnce<Save extends string, Check extends string>(
  key: UserSettingKey,
  save: Save,
  check: Check,
  ignoresEmptyId = false,
) {
  class Checker {
    readonly settings = inject(IUserSettingProvider);
  }
  Object.assign(Checker.prototype, {
    [save](this: Checker, id: Id) {
      if (id !== undefined && !(ignoresEmptyId && id === '')) this.settings.put(key, String(id));
    },
    [check](this: Checker, id: Id) {
      return id !== undefined && this.settings.get(String, key) === String(id);
    },
  });
  return Checker as unknown as abstract new () => ShownOnceChecker<Save, Check>;
}
