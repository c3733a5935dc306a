import { enumTools } from '#core/records/enumTools';

/** By how much experience is multiplied. */
export enum XpMode {
  Default,
  Double,
  Triple,
  Quad,
}
export const XpModeTools = enumTools('XpMode', XpMode);

export const xpModeOf = (multiplier: number): XpMode => Math.max(XpMode.Default, Math.min(multiplier - 1, XpMode.Quad));

export enum XpBarMode {
  Long,
  Short,
}
