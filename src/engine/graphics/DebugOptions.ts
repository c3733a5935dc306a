export class DebugOptions {
  /** Nodes draw the outline of their bounds. */
  static drawBounds = false;
}
