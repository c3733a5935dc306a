import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { UserProfileInfoChange } from '#framework/api/account/UserProfileInfoChange';
import { IGameSession } from '#framework/services/session/IGameSession';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import { UserSettings } from '#framework/services/settings/UserSettings';
import { UserProfileInfo } from '#framework/util/UserProfileInfo';

/** The player's own profile: the one that was saved last, until then what the account tells. */
export class UserProfileDataProvider {
  private readonly gameSession = inject(IGameSession);
  private readonly userSettings = inject(UserSettings);
  private readonly listening = listens(
    this,
    on(UserProfileInfoChange<UserProfileInfo>, ({ userProfileInfo }) => (this.saved = userProfileInfo.getCopy())),
    on(UserChangedEvent, () => (this.saved = undefined)),
  );
  private saved: UserProfileInfo | undefined;

  get userProfileInfo(): UserProfileInfo {
    const { sessionInfo, currentLevel: level } = this.gameSession;
    return Object.assign(this.saved ?? this.readAccount(), { userId: sessionInfo?.userDbId ?? 0, level });
  }

  dispose() {
    this.listening.dispose();
  }

  private readAccount(): UserProfileInfo {
    const { socialNetworkUserInfo, weavepassUserInfo, googleUserInfo, appleUserInfo } = this.userSettings;
    const stored = [socialNetworkUserInfo, weavepassUserInfo, googleUserInfo, appleUserInfo];
    // The device may also remember the accounts of those who played on it before.
    const account = stored.find((user) => user && user.userDbId === this.gameSession.sessionInfo?.userDbId);
    const userSnId = account === socialNetworkUserInfo ? account?.id : undefined;
    return Object.assign(new UserProfileInfo(), { userName: account?.name, email: account?.email, userSnId });
  }
}
export { UserProfileDataProvider as IUserProfileDataProvider };
