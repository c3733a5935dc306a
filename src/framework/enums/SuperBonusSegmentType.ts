import { enumTools } from '#core/records/enumTools';

/** Colour of an outer wedge of the super bonus. */
export enum SuperBonusSegmentType {
  White,
  Gold,
}
export const SuperBonusSegmentTypeTools = enumTools('SuperBonusSegmentType', SuperBonusSegmentType);
