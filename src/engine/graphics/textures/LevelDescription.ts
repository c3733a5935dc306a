import { Description } from '../Description';
import type { SurfaceFormat } from '../enums';
import { SurfaceFormatTools } from './SurfaceFormatTools';

/** The number of levels from this size down to 1. */
export const mipsLevel = (size: number) => 32 - Math.clz32(Math.max(1, size));

/** One mip level; `pitch` is the bytes of one row. */
export class LevelDescription extends Description {
  constructor(
    public width = 0,
    public height = 0,
    public pitch = 0,
  ) {
    super();
  }

  /** With 0 levels asked for, it makes all down to one pixel. */
  static make(format: SurfaceFormat, width: number, height: number, levels = 0) {
    return Array.from({ length: levels || mipsLevel(Math.max(width, height)) }, (_, level) => {
      const levelWidth = Math.max(1, width >> level);
      return new LevelDescription(
        levelWidth,
        Math.max(1, height >> level),
        SurfaceFormatTools.getSurfaceSize(format, levelWidth, 1),
      );
    });
  }
}
