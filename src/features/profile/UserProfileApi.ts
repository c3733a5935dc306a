import { enumOf, int, list, nullable, string } from '#core/records/fields';
import { ChallengeBadge } from '#framework/api/challenges/Challenge';
import { UserProfileServerCommunicator } from '#framework/api/pipeline/communicators';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { EmailStatusResponse, LegacyMedalsDto, UserProfileDetails } from '#framework/api/profile/profileRecords';
import { ChallengeType, ChallengeTypeTools } from '#framework/enums/ChallengeType';
import { ServerType } from '#framework/enums/ServerType';

export class OwnProfile extends UserProfileDetails {
  avatarId = nullable(Number);
  email = string();
  emailConfirmed = false;
}
export interface ProfileChange {
  readonly userName: string | undefined;
  readonly avatarId: number | undefined;
  readonly email: string | undefined;
}

export class ProfileHighlight {
  /** The kind of figure, named as the state that shows it. */
  state = '';
  value = 0;
  days = int();
}

export class BadgeSummaryImages {
  id = int();
  image_url = string();
  large_image_url = string();
}
export class BadgeSummaryRecord {
  challenge_type = enumOf(ChallengeTypeTools, ChallengeType.None);
  count = int();
  last_badge_image_url = string();
  badges = list(BadgeSummaryImages);
}

export class StatisticsResponse {
  highlights = list(ProfileHighlight);
}
export class BadgesResponse {
  badges = list(ChallengeBadge);
}
export class BadgesSummaryResponse {
  summaries = list(BadgeSummaryRecord);
}

export class UserProfileApi extends restApi(
  ServerType.UserProfile,
  {
    getProfileAsync: get('profile', OwnProfile),
    saveProfileAsync: post('profile', EmailStatusResponse, ({ userName, avatarId, email }: ProfileChange) => ({
      userName,
      avatarId,
      email,
    })),
    getStatisticsAsync: get('statistics', StatisticsResponse),
    /** Turns the points that suffice for a medal into one, and books its coins. */
    getLegacyMedalsAsync: get('legacy-medals', LegacyMedalsDto),
    getBadgesAsync: get('badges', BadgesResponse, (userId: number) => ({ userId })),
    getBadgesSummaryAsync: get('badges-summary', BadgesSummaryResponse, (userId: number) => ({ userId })),
  },
  { communicator: UserProfileServerCommunicator },
) {}
