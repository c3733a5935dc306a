import { inject } from '#core/di/inject';
import { IGameSession } from '#framework/services/session/IGameSession';

/** How far the player has come within the present level. */
export class ExperienceProgress {
  private readonly gameSession = inject(IGameSession);

  /** It lies between 0 and 1. */
  get progress(): number {
    return this.needed > 0 ? this.earned / this.needed : 0;
  }

  /** Whole percent, rounded down. It divides last, so that 29 of 100 does not read 28. */
  get progressInPercent(): number {
    return this.needed > 0 ? Math.trunc((100 * this.earned) / this.needed) : 0;
  }

  get earned(): number {
    const { experienceController, userLevel } = this.gameSession;
    return Math.max(0, Math.min(experienceController.currentExperience - userLevel.prevLevelExperience, this.needed));
  }

  get needed(): number {
    const { nextLevelExperience, prevLevelExperience } = this.gameSession.userLevel;
    return nextLevelExperience - prevLevelExperience;
  }
}
