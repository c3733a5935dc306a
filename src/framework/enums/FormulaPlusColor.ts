import { enumTools } from '#core/records/enumTools';

/** Colour of the plus signs between rewards. */
export enum FormulaPlusColor {
  White,
  Black,
  ExtraWhite,
}
export const FormulaPlusColorTools = enumTools('FormulaPlusColor', FormulaPlusColor);
