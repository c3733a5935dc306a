import { service } from '#core/di/service';

/** With it, the lobby's first page begins with a column of these two machines. */
export interface ILastPlayedMachines {
  readonly lastPlayedId: number | undefined;
  readonly recommendedId: number | undefined;
}
export const ILastPlayedMachines = service<ILastPlayedMachines>('ILastPlayedMachines');
