import { NamedEnumTools } from '../../NamedEnumTools';

export enum PvrPixelFormat {
  RgbPvrtc2,
  RgbaPvrtc2,
  RgbPvrtc4,
  RgbaPvrtc4,
  Etc1 = 6,
  Etc2_Rgb = 22,
  Etc2_Rgba,
  Astc_4x4 = 27,
  Astc_5x4,
  Astc_5x5,
  Astc_6x5,
  Astc_6x6,
  Astc_8x5,
  Astc_8x6,
  Astc_8x8,
  Astc_10x5,
  Astc_10x6,
  Astc_10x8,
  Astc_10x10,
  Astc_12x10,
  Astc_12x12,
}
export const PvrPixelFormatTools = /* @__PURE__ */ new NamedEnumTools<PvrPixelFormat>(
  'lumerin.images.PVRImage.PvrPixelFormat',
  PvrPixelFormat,
);
