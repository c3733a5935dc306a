import { int } from '#core/records/fields';

// The monster game and the guardian game are one game with two servers, which answer alike.

export class GuardianGameStateResponse {
  spinNumber = 0;
  gameCreated = false;
  gameFinished = false;
}
export class MonsterMiniGameStateResponse extends GuardianGameStateResponse {}

export class GuardianHealthDto {
  id = 0;
  health = 0;
  totalHealth = 0;
}

export class GuardianSegmentInfo {
  shotNumber = int();
  prize = false;
}
export class MonsterSegmentInfo extends GuardianSegmentInfo {}

export class MonsterGameSegment {
  readonly weaponCount: number;
  readonly withBenefit: boolean;

  /** Only the guardian game has a multiplier. */
  constructor({ shotNumber, prize }: GuardianSegmentInfo | MonsterSegmentInfo, multiplier = 1) {
    this.weaponCount = shotNumber * multiplier;
    this.withBenefit = prize;
  }
}

export class MonsterGameSegments {
  readonly segmentsInfo: MonsterGameSegment[] = [];

  get segmentCount(): number {
    return this.segmentsInfo.length;
  }

  /** Appends to those that are there. */
  fill(infos: Iterable<GuardianSegmentInfo | MonsterSegmentInfo>, multiplier = 1): this {
    for (const info of infos) this.segmentsInfo.push(new MonsterGameSegment(info, multiplier));
    return this;
  }
}

export class MonsterGameState {
  spinNumber: number;
  gameCreated: boolean;
  gameFinished: boolean;

  constructor(response: GuardianGameStateResponse | MonsterMiniGameStateResponse = new GuardianGameStateResponse()) {
    this.spinNumber = response.spinNumber;
    this.gameCreated = response.gameCreated;
    this.gameFinished = response.gameFinished;
  }
}
