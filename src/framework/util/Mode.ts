import { enumTools } from '#core/records/enumTools';

/** The layers of the screen, in the order in which they are drawn. */
export enum Mode {
  /** None was set. */
  CONVERTER_DEFAULT_ZERO,
  Normal,
  Modal,
  AlwaysTop,
  AlwaysTopAbsolute,
}
export const ModeTools = enumTools('Mode', Mode);
