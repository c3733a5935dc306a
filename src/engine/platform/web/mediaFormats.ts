export enum ImageFormatType {
  PNG = 'image/png',
  WEBP = 'image/webp',
  JPEG2000 = 'image/jp2',
  DXT = 'image/dxt',
  ETC2 = 'image/etc2',
  ETC1 = 'image/etc1',
  ETC1_ALPHA = 'image/etc1_alpha',
  ASTC = 'image/astc',
  PVRTC = 'image/pvrtc',
}

/** "Merged" clips carry colour and alpha side by side in each frame. */
export enum VideoFormatType {
  MP4 = 'video/mp4',
  MERGED_WEBM = 'video/webm',
  WEBM_ALPHA = 'video/webm_alpha',
  MERGED_HEVC = 'video/hevc',
  HEVC_ALPHA = 'video/hevc_alpha',
}

export class VideoFormatTypeTools {
  static hasNativeAlpha(format: string) {
    return format === VideoFormatType.WEBM_ALPHA || format === VideoFormatType.HEVC_ALPHA;
  }

  static toMimeType(format: string): string {
    if (format === VideoFormatType.WEBM_ALPHA) return VideoFormatType.MERGED_WEBM;
    const isHevc = format === VideoFormatType.MERGED_HEVC || format === VideoFormatType.HEVC_ALPHA;
    return isHevc ? VideoFormatType.MP4 : format;
  }
}

export enum AudioFormatType {
  OGG = 'audio/ogg',
  MP3 = 'audio/mpeg',
}

/** The bits in the answer of a format check. */
export enum VideoSupport {
  None = 0,
  Opaque = 1,
  Alpha = 2,
}

export interface MediaPlayersRestrictions {
  /** Players that may exist at once. */
  readonly maxCount: number;
  /** Players that may load at once. */
  readonly maxLoadCount: number;
}

export interface MediaPlayersOptions {
  readonly restrictions: MediaPlayersRestrictions;
  readonly mobileRestrictions: MediaPlayersRestrictions;
}
