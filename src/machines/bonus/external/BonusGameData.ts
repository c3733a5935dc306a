import type { NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';

export enum BonusLaunchMode {
  SlotBonus,
}
export enum ExternalBonusGameResult {
  Completed,
  Canceled,
}

/** The first day of the year 1, which stands for "no date". */
export const MIN_DATE = new Date(-62_135_596_800_000);

/** Names one game that is to be played, and keeps what it has won. */
export class BonusGameData {
  /** The coins that the game leaves to the reward popup, because it has no final popup of its own. */
  rewardCoins = 0;
  /** All coins that the game has won, which its own popups have told. */
  winAmount = 0;
  freeSpinsCount = 0;
  reSpinsCount = 0;
  /** A machine that shows its pots lights those that were won. */
  readonly wonJackpots: NamedJackpot[] = [];

  constructor(
    readonly gameUid: string,
    /** The name of an `ExternalBonusGameType`. */
    readonly gameType: string,
    readonly date = MIN_DATE,
    readonly launchMode = BonusLaunchMode.SlotBonus,
  ) {}
}
