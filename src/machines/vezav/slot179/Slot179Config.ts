import { int, list, record } from '#core/records/fields';

/** Its coins show what they add to the pool. */
export const denominationIcon = 12;

/** All times are in milliseconds. */
class MonsterBookConfig {
  winCountingTime = 800;
  delayForFinishAnimations = 300;
  delayBeforePopupClose = 900;
}
class ProgressiveConfig {
  denominationIcons = list(Number, []);
  /** One of them fills the bar at once. */
  fullProgressDiamondIcons = list(Number, []);
}
export class ChestConfig {
  /** The lowest bet for which the chest is active. */
  bet = 0;
  /** The bet that the upgrade button chooses for it. */
  betId = int();
}

export class Slot179FeatureConfig {
  monsterBook = record(MonsterBookConfig, new MonsterBookConfig());
  progressive = record(ProgressiveConfig, new ProgressiveConfig());
  chests = list(ChestConfig, []);
}

/** The hungry monster, which is the only one that can be fed. */
export class MonsterPage {
  pageId = int();
  feeds = int();
  size = int();
}

/** What a gem has brought that was fed to the monster. */
export class Slot179CollectResponse {
  /** The gems that are left. */
  gemsCount = int();
  collectWin = 0;
  page = record(MonsterPage, new MonsterPage());
  bonusWin = false;
  bonusGameId = int();
  freeSpinsWin = false;
  freeSpinsCount = int();
  machineAverageBetId = int();
}
