import { enumTools } from '#core/records/enumTools';

export enum CustomMessageSize {
  Undefined,
}
export const CustomMessageSizeTools = enumTools('CustomMessageSize', CustomMessageSize);
