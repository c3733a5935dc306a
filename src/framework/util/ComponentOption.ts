import { ValueRecord } from '#core/records/ValueRecord';
import { Mode } from './Mode';

/** How a node stands on the screen. */
export class ComponentOption extends ValueRecord {
  constructor(
    public mode = Mode.CONVERTER_DEFAULT_ZERO,
    /** A modal component takes all touches below it, unless it is transparent. */
    public transparent = false,
  ) {
    super();
  }
}
