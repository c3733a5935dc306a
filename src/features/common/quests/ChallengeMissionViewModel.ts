import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { ChallengeMission } from '#framework/api/challenges/Challenge';
import type { ChallengeType } from '#framework/enums/ChallengeType';

/** What the views read of a challenge. */
export interface ChallengeRecord {
  readonly challengeId: number;
  readonly assetId: number | undefined;
  readonly type: ChallengeType;
  readonly name: string | undefined;
  readonly dateRemaining: Date;
  readonly isCompleted: boolean;
  readonly reward: { readonly coins: number } | undefined;
}

/** One challenge with its current mission, as the screens show them. */
export class ChallengeMissionViewModel {
  constructor(
    private readonly challenge: ChallengeRecord,
    private readonly mission: ChallengeMission,
  ) {}

  get id() {
    return this.challenge.challengeId;
  }

  get assetId() {
    return this.challenge.assetId;
  }

  get challengeType() {
    return this.challenge.type;
  }

  get name() {
    return this.challenge.name;
  }

  get description() {
    return this.mission.description?.replace('{0}', TypeExtensions.toCommaSeparatedString(this.mission.value));
  }

  get dateRemaining() {
    return this.challenge.dateRemaining;
  }

  get progress() {
    return `${this.mission.progress}/${this.mission.value}`;
  }

  get completed() {
    return this.challenge.isCompleted;
  }

  get coinsPrize() {
    return this.challenge.reward?.coins ?? 0;
  }
}
