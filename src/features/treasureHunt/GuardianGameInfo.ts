import { MonsterGameSegments, MonsterGameState } from '#framework/api/miniGames/monsterGames';
import type { StepWheelWedge } from '../common/barGames/board/StepWheel';
import type { TreasureHuntGameInfo } from './TreasureHuntApi';

/** The guardians take turns, each with a look of his own. */
export enum GuardianNameType {
  Octopus,
  Ogre,
  Gorilla,
}
const guardiansCount = 3;

export class ActiveGuardianData {
  constructor(
    readonly guardianNameType: GuardianNameType,
    readonly health: number,
    readonly totalHealth: number,
  ) {}

  get totalDamage() {
    return this.totalHealth - this.health;
  }
}

/** The fight with the guardian as it stands when the game opens. */
export class GuardianGameInfo {
  /** All guardians of the hunt are defeated. */
  readonly isGameFinished: boolean;
  /** The wheels that the player has. */
  readonly spinCount: number;
  readonly activeGuardianData: ActiveGuardianData | undefined;
  readonly wedges: readonly StepWheelWedge[];
  readonly timeToNextHunt: number;

  constructor({ guardian, guardianState, guardianSegments, timeToNextHunt }: TreasureHuntGameInfo) {
    const { gameFinished, spinNumber } = new MonsterGameState(guardianState);
    this.isGameFinished = gameFinished;
    this.spinCount = spinNumber;
    this.activeGuardianData =
      guardian && new ActiveGuardianData(guardian.id % guardiansCount, guardian.health, guardian.totalHealth);
    this.wedges = new MonsterGameSegments()
      .fill(guardianSegments)
      .segmentsInfo.map(({ weaponCount, withBenefit }) => ({ wedgeValue: weaponCount, withBenefit }));
    this.timeToNextHunt = timeToNextHunt;
  }
}
