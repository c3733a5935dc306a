import { enumTools } from '#core/records/enumTools';

export enum DragonRunWheelType {
  Normal,
  Extra,
}
export const DragonRunWheelTypeTools = enumTools('DragonRunWheelType', DragonRunWheelType);
