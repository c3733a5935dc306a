/** Gathers what is drawn with one set of states. */
export interface IRenderBuffer {
  /** Draws what it holds and is empty afterwards. Only the batch state manager calls this. */
  drawGathered(): void;
  discard(): void;
}
