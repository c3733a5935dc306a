/** Gathers what is drawn with one set of states. */
export interface IRenderBuffer {
  /** Only the batch state manager calls this, and `discard` after it. */
  drawGathered(): void;
  discard(): void;
}
