import { enumTools } from '#core/records/enumTools';

/** Prize wheels. */
export enum WheelType {
  Unknown = 0,
  Palace = 1,
  PromoWheel = 2,
  PetMiddle = 3,
  PetFinal = 4,
}
export const WheelTypeTools = enumTools('WheelType', WheelType);
