import { enumTools } from '#core/records/enumTools';

/** Size of a custom message. */
export enum CustomMessageSize {
  Undefined,
}
export const CustomMessageSizeTools = enumTools('CustomMessageSize', CustomMessageSize);
