import { service } from '#core/di/service';

/** Writes the reels that the next spin is to stop on into the session's `cheatValue`. */
export interface IReelsCheatApplier {
  apply(reels: readonly (readonly number[])[]): void;
}
export const IReelsCheatApplier = service<IReelsCheatApplier>('IReelsCheatApplier');
