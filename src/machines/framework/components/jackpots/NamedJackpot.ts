import { enumTools } from '#core/records/enumTools';

/** Compared by name: the server's ids differ from machine to machine. */
export enum NamedJackpot {
  None,
  Mini,
  Minor,
  Major,
  Mega,
  Grand,
}
export const NamedJackpotTools = enumTools('NamedJackpot', NamedJackpot);

/** How the amount of a jackpot is drawn. */
export enum JackpotItemStructureType {
  Static,
  Counting,
}
