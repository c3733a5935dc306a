/** The switches of every host. */
export class PlatformOptions {
  /** The address under which the asset folders lie. */
  assetsPath = '/assets/640';
  /** How many sounds may play at once, and how many idle sources are kept. */
  soundSources = 32;
  cachedSoundSources = 8;
  /** The frames for which the graphics card may still be reading a buffer. */
  readonly bufferingFramesLimit: number = 2;
}
