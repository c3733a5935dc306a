import { enumTools } from '#core/records/enumTools';

/** Wheels of the dragon run. */
export enum DragonRunWheelType {
  Normal,
  Extra,
}
export const DragonRunWheelTypeTools = enumTools('DragonRunWheelType', DragonRunWheelType);
