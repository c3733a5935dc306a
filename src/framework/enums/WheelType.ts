import { enumTools } from '#core/records/enumTools';

/** Prize wheels. */
export enum WheelType {
  Unknown,
  Palace,
  PromoWheel,
  PetMiddle,
  PetFinal,
}
export const WheelTypeTools = enumTools('WheelType', WheelType);
