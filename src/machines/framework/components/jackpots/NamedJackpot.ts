import { enumTools } from '#core/records/enumTools';

/** Compared by name: the server's ids differ from machine to machine. */
export enum NamedJackpot {
  None = 0,
  Mini = 1,
  Minor = 2,
  Major = 3,
  Mega = 4,
  Grand = 5,
}
export const NamedJackpotTools = enumTools('NamedJackpot', NamedJackpot);

/** How the amount of a jackpot is drawn. */
export enum JackpotItemStructureType {
  Static,
  Counting,
}
