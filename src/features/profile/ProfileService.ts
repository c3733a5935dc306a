import { IRequestFacade } from '#app/requests/IRequestFacade';
import { IUserProfileDataProvider } from '#app/services/UserProfileDataProvider';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { UserProfileInfoChange } from '#framework/api/account/UserProfileInfoChange';
import type { UserProfileInfo } from '#framework/util/UserProfileInfo';
import { BadgesListInfo, BadgesSummaryInfo } from './showroom/badgeRecords';
import { type ProfileHighlight, UserProfileApi } from './UserProfileApi';

export enum UserProfileErrorField {
  UserName = 'UserName',
  Email = 'Email',
  Other = 'Other',
}
const fieldOf = (type: string | undefined) =>
  Object.values<string>(UserProfileErrorField).includes(type ?? '')
    ? (type as UserProfileErrorField)
    : UserProfileErrorField.Other;

export class ProfileStatistics {
  constructor(private readonly highlights: readonly ProfileHighlight[]) {}

  getHighlights(count: number, kinds: readonly string[]) {
    return this.highlights.filter(({ state }) => kinds.includes(state)).slice(0, count);
  }
}

/** Keeps the data provider in step with the server. Reads that fail show nothing. */
export class ProfileService {
  private readonly api = inject(UserProfileApi);
  private readonly dataProvider = inject(IUserProfileDataProvider);
  private readonly requestFacade = inject(IRequestFacade);
  private readonly events = inject(IEventAggregator);
  private loadedUserId: number | undefined;

  async loadAsync() {
    const { userId } = this.dataProvider.userProfileInfo;
    if (this.loadedUserId === userId) return;
    const { result } = await this.requestFacade.safeCallSilent(() => this.api.getProfileAsync());
    // A late answer must not undo what was saved meanwhile.
    if (!result || this.loadedUserId === userId) return;
    const info = this.dataProvider.userProfileInfo.getCopy();
    const { avatarId, countryCode, emailConfirmed, userName = info.userName, email = info.email } = result;
    this.publish(Object.assign(info, { userId, userName, avatarId, countryCode, email, emailConfirmed }));
  }

  /** Returns the fields that the server refused; none when the profile was saved. */
  async saveAsync(edited: UserProfileInfo, hasEmailChanged: boolean): Promise<UserProfileErrorField[]> {
    const info = edited.getCopy();
    const { userName, avatarId } = info;
    const answer = await this.api.saveProfileAsync({
      userName,
      avatarId,
      email: hasEmailChanged ? info.email : undefined,
    });
    if (answer.errors?.length) return answer.errors.map(({ error_type }) => fieldOf(error_type));
    this.publish(Object.assign(info, { emailConfirmed: answer.emailConfirmed }));
    return [];
  }

  async getStatisticsAsync() {
    const { result } = await this.requestFacade.safeCallSilent(() => this.api.getStatisticsAsync());
    return new ProfileStatistics(result?.highlights ?? []);
  }

  async getBadgesAsync(userId: number) {
    const { result } = await this.requestFacade.safeCallSilent(() => this.api.getBadgesAsync(userId));
    return result?.badges && new BadgesListInfo(result.badges);
  }

  async getBadgesSummaryAsync(userId: number) {
    const { result } = await this.requestFacade.safeCallSilent(() => this.api.getBadgesSummaryAsync(userId));
    return result?.summaries && new BadgesSummaryInfo(result.summaries);
  }

  private publish(info: UserProfileInfo) {
    const { userId, userName, avatarId } = this.dataProvider.userProfileInfo;
    if (info.userId !== userId) return;
    this.loadedUserId = userId;
    this.events.sendMessage(new UserProfileInfoChange(info, info.userName !== userName, info.avatarId !== avatarId));
  }
}
