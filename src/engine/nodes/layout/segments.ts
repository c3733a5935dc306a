import { ValueRecord } from '#core/records/ValueRecord';
import { RectangleF } from '../../graphics/math/RectangleF';
import { Size } from '../../graphics/math/Size';
import { Vector2D } from '../../graphics/math/Vector2D';

export enum AlignMode {
  Start,
  Middle,
  End,
}
/** How far something moves from the start when this much room is left over. Too little room moves it back. */
export const alignedShift = (mode: AlignMode, room: number) => (mode * room) / 2;

/** One axis of a layout group. */
export class SegmentParameters extends ValueRecord {
  origin = 0;
  size = 0;
  spacing = 0;
  /** `width` is at the start of the segment, `height` at its end. */
  padding = new Size();
  alignMode = AlignMode.Start;
}

/** What an element, or a whole group, asks for on one axis. */
export class SegmentInfo extends ValueRecord {
  minimumSize = 0;
  prefferedSize = 0;
  /** Its share of the room that is left over; 0 for none. */
  freeSpacePart = 0;

  /** The largest of each value. */
  static max2(infos: readonly SegmentInfo[]) {
    return combine(infos, Math.max);
  }

  static sum(infos: readonly SegmentInfo[]) {
    return combine(infos, (a, b) => a + b);
  }

  /** Makes both sizes `factor` times as large, and then longer by `length`. */
  grow(length: number, factor = 1) {
    this.minimumSize = this.minimumSize * factor + length;
    this.prefferedSize = this.prefferedSize * factor + length;
    return this;
  }
}

function combine(infos: readonly SegmentInfo[], both: (a: number, b: number) => number) {
  const result = new SegmentInfo();
  for (const info of infos) {
    result.minimumSize = both(result.minimumSize, info.minimumSize);
    result.prefferedSize = both(result.prefferedSize, info.prefferedSize);
    result.freeSpacePart = both(result.freeSpacePart, info.freeSpacePart);
  }
  return result;
}

/** What an element gets on one axis. */
export interface Segment {
  readonly position: number;
  readonly size: number;
}

/** Both axes of a layout group. */
export class ElementParameters extends ValueRecord {
  origin = new Vector2D();
  /** `x` is on the left, `y` at the top, `width` on the right and `height` at the bottom. */
  padding = new RectangleF();
  spacing = new Size();
  size = new Size();
  hAlignMode = AlignMode.Start;
  vAlignMode = AlignMode.Start;

  get horizontal(): SegmentParameters {
    return this.axis('x', 'width', this.hAlignMode);
  }

  get vertical(): SegmentParameters {
    return this.axis('y', 'height', this.vAlignMode);
  }

  private axis(start: 'x' | 'y', extent: 'width' | 'height', alignMode: AlignMode) {
    const axis = new SegmentParameters();
    axis.origin = this.origin[start];
    axis.size = this.size[extent];
    axis.spacing = this.spacing[extent];
    axis.padding.set(this.padding[start], this.padding[extent]);
    axis.alignMode = alignMode;
    return axis;
  }
}

export class ElementInfo extends ValueRecord {
  width = new SegmentInfo();
  height = new SegmentInfo();
}
