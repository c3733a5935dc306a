import { list, string } from '#core/records/fields';
import { get, restApi } from '#framework/api/pipeline/restApi';

export class ChallengeTypeStatus {
  /** The name of a `ChallengeType`. */
  type_name = string();
  completed_count = 0;
}
export class ChallengeTypeStatusResponse {
  group_statuses = list(ChallengeTypeStatus);
}

export class ChallengesApi extends restApi('Challenges', {
  challengeTypeStatusAsync: get('type-status', ChallengeTypeStatusResponse),
}) {}
export { ChallengesApi as IChallengesApi };
