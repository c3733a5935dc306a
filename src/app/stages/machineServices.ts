import { service } from '#core/di/service';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { LevelUpContext } from './params/LevelUpContext';

// What the game stages ask of the machines and their features. Each is optional.

export interface MachineUnlockedAnswer {
  readonly gameSubType?: GameSubType;
  readonly play: boolean;
}

export interface IMachineUnlockedManager {
  /** Shows the popup of the machine that the level unlocks, if there is one. */
  unlockForLevel(level: number, context: LevelUpContext): Promise<MachineUnlockedAnswer | undefined>;
  isReadyToRun(game: GameSubType): boolean;
}
export const IMachineUnlockedManager = service<IMachineUnlockedManager>('IMachineUnlockedManager');

export interface ISlotGameFactory {
  getSlotName(game: GameSubType): string;
}
export const ISlotGameFactory = service<ISlotGameFactory>('ISlotGameFactory');

/** The packages of the machines on a phone. */
export interface ISlotResourcesFacade {
  isDownloaded(game: GameSubType): boolean;
  isDownloading(game: GameSubType): boolean;
  /** The packages on the device no longer fit the servers. */
  needsHardUpdate(game: GameSubType): boolean;
  download(game: GameSubType): void;
}
export const ISlotResourcesFacade = service<ISlotResourcesFacade>('ISlotResourcesFacade');

export interface IZuviZezoravavFeatureInfo {
  /** Writes the line only for the players of the feature's segment. */
  logInfoSegmented(text: string): void;
}
export const IZuviZezoravavFeatureInfo = service<IZuviZezoravavFeatureInfo>('IZuviZezoravavFeatureInfo');
