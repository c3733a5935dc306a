import { service } from '#core/di/service';
import type { ReelIcons } from '../answers/iconMatrices';

/** The settings that all kinds of spins share. Keys of the file that are not named here are kept as well. */
export class StaticConfig {
  anticipationEnabled = true;
  autoSpinModeEnable = true;
  autoSpinCounters: readonly number[] = [];
  /** One strip of icon ids for each reel. */
  spinedReels: ReelIcons = [];
}

/** The settings of one kind of spin. Times are milliseconds, and speeds are pixels in 1/60 s. */
export class SpinConfig {
  useAnticipation = true;
  /** The player may stop the reels early. */
  spinStop = true;
  spinSpeed = 100;
  /** The sign of each reel's motion. */
  directions: readonly number[] = [];
  accelerationDuration = 100;
  /** The wait before each reel starts. */
  spinStartDelay = 100;
  /** The wait before each reel stops. */
  spinStopDelay = 300;
  /** The least time at full speed. */
  continueDuration = 1000;
  bounceDuration = 300;
  blinkDuration = 800;
  blinkIterations = 3;
  /** How often all lines blink together. */
  generalWinBlink = 2;
  noWinDelay = 0;
  /** The pause between two updates of the win box. */
  winboxUpdateDelay = 900;
  /** The strips of this kind of spin, or else the static ones. */
  spinedReels: ReelIcons = [];
}

/** The lists have one entry for each group of icons that reels may wait for. */
export class AnticipationConfig {
  continuousSounds = false;
  anticipationIcons: number[] = [];
  /** Further icons that count for a group. */
  additionalAnticipationIcons: number[][] = [];
  anticipationReels: number[][] = [];
  /** Anticipation begins at one icon less. */
  minIconsForWin: number[] = [];
  spinSpeed = 130;
  bounceDuration = 800;
  lastParticipatingBounceDuration = 800;
  continueDurationNotAnticipating = 1600;
}

/** The configuration of one reel engine. As a service it is that of the first one. */
export interface IGameConfig {
  readonly staticConfig: StaticConfig;
  readonly regularSpinConfig: SpinConfig;
  readonly freeSpinConfig: SpinConfig;
  readonly reSpinConfig: SpinConfig;
  readonly anticipationConfig: AnticipationConfig;
}
export const IGameConfig = service<IGameConfig>('IGameConfig');

export interface IMultiGameConfigs {
  /** One for each reel engine. A machine with a single engine has no list. */
  readonly gameConfigs: readonly IGameConfig[] | undefined;
}
export const IMultiGameConfigs = service<IMultiGameConfigs>('IMultiGameConfigs');
export type { AnticipationConfig as IAnticipationConfig, SpinConfig as ISpinConfig };
