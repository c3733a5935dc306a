import { LayoutTypeRegistry } from './LayoutTypeRegistry';
import type { SlotDescription } from './SlotDescription';

/** The vertex format of a draw: one slot for each vertex buffer. */
export class LayoutDescription {
  /** The same for equal layouts. */
  readonly typeId: number;

  /** `identifier` is a mark for the layout's users; the device does not read it. */
  constructor(
    readonly slots: readonly SlotDescription[],
    readonly identifier = 0,
  ) {
    this.typeId = LayoutTypeRegistry.DEFAULT.registerType(slots);
  }
}
