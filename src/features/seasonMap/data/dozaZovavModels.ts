import { int, list, record, string } from '#core/records/fields';
import type { DozaZovavMilestoneInfo } from '#framework/api/seasonMap/seasonMapRecords';
import type { RateStatus } from '#framework/util/LevelUpEventArgs';

export class DozaZovavSeasonInfo {
  backgroundId = string();
  seasonName = string();
  seasonStartLevel = int();
  seasonEndLevel = int();

  static createFromUserState(state: DozaZovavUserState): DozaZovavSeasonInfo {
    const { backgroundId, seasonName, seasonStartLevel, seasonEndLevel } = state;
    return Object.assign(new DozaZovavSeasonInfo(), { backgroundId, seasonName, seasonStartLevel, seasonEndLevel });
  }

  isSame({ seasonName, seasonStartLevel }: DozaZovavSeasonInfo) {
    return this.seasonName === seasonName && this.seasonStartLevel === seasonStartLevel;
  }
}

/** What is kept for the player between sessions. */
export class DozaZovavUserSetting {
  seasonInfo = record(DozaZovavSeasonInfo);
  lastOpenedMapLevel = int();
  /** The levels of the milestones that were reached. */
  collectedRewards = list(Number);
}

/** The player's season: its milestones in the order of their levels, and where the player stands. */
export class DozaZovavUserState {
  constructor(
    readonly milestones: readonly DozaZovavMilestoneInfo[],
    readonly seasonStartLevel: number,
    readonly seasonEndLevel: number,
    public currentUserLevel: number,
    readonly backgroundId: string | undefined,
    readonly seasonName: string | undefined,
    readonly seasonClosingTime: Date,
    readonly laneId: string | undefined,
  ) {}

  setCurrentUserLevel(level: number) {
    this.currentUserLevel = level;
  }
}

/** What the toaster tells of a level. */
export class DozaZovavLevelUpInfo {
  constructor(
    readonly level: number,
    /** The way to the next milestone, from 0 to 1. At 1 the level itself is a milestone. */
    readonly progress: number,
    /** The milestone that was reached, or else the next one. */
    readonly milestone: DozaZovavMilestoneInfo | undefined,
  ) {}
}

/** What has happened for one level. */
export class DozaZovavLevelUpData {
  animationEnded = false;
  levelUpCompleted = false;
  milestoneCompleted = false;
  /** From the machine's stage, which waits for the end of the toaster. There is none in the lobby. */
  rateStatus: RateStatus | undefined;
  isShown = false;

  constructor(readonly level = 0) {}
}
