/** The bytes in use. Whoever allocates them keeps the figure up to date. */
export class PerformanceCollector {
  static textureMemory = 0;
  /** Glyph sheets. */
  static freeTypeMemory = 0;
  static audioBufferMemory = 0;
  static videoBufferMemory = 0;
}
