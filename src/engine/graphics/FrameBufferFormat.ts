import { Description } from './Description';

/** Bits of depth and of stencil, and samples for each pixel. */
export class FrameBufferFormat extends Description {
  constructor(
    public depth = 0,
    public stencil = 0,
    public samplesCount = 1,
  ) {
    super();
  }

  override toString() {
    return `depth = ${this.depth}, stencil = ${this.stencil}, samplesCount = ${this.samplesCount}`;
  }
}
