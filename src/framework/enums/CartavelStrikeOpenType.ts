import { enumTools } from '#core/records/enumTools';

/** The screen on which Cartavel Strike opens. */
export enum CartavelStrikeOpenType {
  Map,
  Board,
}
export const CartavelStrikeOpenTypeTools = enumTools('CartavelStrikeOpenType', CartavelStrikeOpenType);
