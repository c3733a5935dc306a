import type { Module } from '#core/di/ContainerBuilder';
import { service } from '#core/di/service';
import type { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';

/** A game as a machine names it. Its module is loaded into a scope that lasts for one play. */
export interface ExternalBonusGame {
  readonly type: ExternalBonusGameType;
  readonly module: new () => Module;
  /** Fills the braces of the game's scene paths. Without it the id that stands there holds. */
  readonly skinId?: number;
}
/** The games of the open machine; within the scope of a play, the one that is played. */
export const ExternalBonusGame = service<ExternalBonusGame>('ExternalBonusGame');
