/** Bits that select a variant of any program: they describe the texture and the vertices. */
export const ProgramDefines = {
  NONE: 0,
  TEXTURING: 1,
  COLORING: 2,
  PREMULT_ALPHA: 4,
  ALPHA_TEXTURE: 8,
  MIPS: 16,
  INSTANCING: 32,
  RENDERTARGET: 64,
  SEPARATE_ALPHA: 128,
  POSITION3D: 256,
  UV: 512,
  NORMALS: 1024,
  TANGENT: 2048,
  COLOR: 4096,
  DEBUG_PIXEL_COLOR: 8192,
  /** The bits that index the default programs. */
  DEFAULT_BITS: 8,
  DEFAULT_MASK: 255,
  COMMON_BITS: 14,
  COMMON_MASK: 16383,
} as const;

/** The user defines of the multi-light program. */
export const Program3DDefines = {
  DIFFUSE_COLOR: 1,
  SPECULAR_COLOR: 2,
  AMBIENT_COLOR: 4,
  SPECULAR: 8,
  NORMAL_MAP: 16,
  SPECULAR_COLOR_MAP: 32,
  POINT_LIGHT_1: 64,
  POINT_LIGHT_2: 128,
  POINT_LIGHT_3: 256,
  POINT_LIGHT_4: 512,
  POINT_LIGHT_5: 1024,
  A_SAMPLER_CUBE: 2048,
  REFLECTION_MAP: 4096,
  DIRECTION_LIGHT: 8192,
} as const;

/** The user defines of the default program, under the names of its switches. */
export const DefaultDefines = {
  MODULATE: 1 << 0,
  ADD: 1 << 1,
  BLEND: 1 << 2,
  REPLACE: 1 << 3,
  COLOROFFSET: 1 << 4,
  COLOR_ADJUST: 1 << 5,
  MASK: 1 << 6,
  RENDERTARGET4: 1 << 7,
  MULTIMASK1: 1 << 8,
  MULTIMASK2: 1 << 9,
  MULTIMASK3: 1 << 10,
  MULTIMASK4: 1 << 11,
  MULTIMASKMULT: 1 << 12,
  MULTIMASKADD: 1 << 13,
  MULTIMASKXOR: 1 << 14,
  TEXTURING2: 1 << 15,
  TEXTURING3: 1 << 16,
  TEXTURING4: 1 << 17,
  ADD1: 1 << 18,
  ADD2: 1 << 19,
  ADD3: 1 << 20,
  MODULATE1: 1 << 21,
  MODULATE2: 1 << 22,
  MODULATE3: 1 << 23,
  DISPLACEMENT: 1 << 24,
  EDGEMASK: 1 << 25,
  YUVBIPLANARTEXTURING: 1 << 26,
  EXTERNALTEXTURING: 1 << 27,
  YUVTEXTURING: 1 << 28,
  SUPPLEMENTED_ALPHA: 1 << 29,
  YUVALPHA: 1 << 30,
} as const;
export const COLOR_OFFSET = DefaultDefines.COLOROFFSET;

/** The user defines of the blur program. A radius needs all the bits up to its own. */
export const BlurDefines = { R1: 1, R2: 2, R3: 4, R4: 8, R5: 16, R6: 32, R7: 64, REPLACE: 128 } as const;

/** The user defines of the distance-field program. */
export const SdfDefines = {
  FACE: 1,
  OUTLINE: 2,
  UNDERLAYER: 4,
  TEXTURING2: 8,
  TEXTURING3: 16,
  TEXTURING4: 32,
} as const;

/** The user defines of the light-map program. A radius needs all the bits up to its own. */
export const LightMapDefines = { R1: 1, R2: 2, R3: 4 } as const;

/** The user defines of the single-light program. */
export const SingleLightDefines = {
  DIRLIGHT: 1,
  POINTLIGHT: 2,
  SPOTLIGHT: 4,
  SPECULAR: 8,
  NORMALMAP: 16,
  SPECULARCOLORMAP: 32,
  ADD: 64,
  MODULATE: 128,
} as const;

export enum ProgramType {
  SINGLE_LIGHT,
  DEFAULT,
  BRIGHTNESS,
  CONTRAST,
  SATURATION,
  HUE,
  BLUR,
  DISTANCE_FIELD,
  LIGHT_MAP,
  OCCLUSION,
  SUPPLEMENTED,
  MULTI_LIGHT,
}

/** The texture units of the samplers `us_0` to `us_3`, `us_M`, `us_U`, `us_V` and `us_A`. */
export const ProgramSamplers = {
  TEXTURE_1_SAMPLER: 0,
  TEXTURE_2_SAMPLER: 1,
  TEXTURE_3_SAMPLER: 2,
  TEXTURE_4_SAMPLER: 3,
  MASK_SAMPLER: 4,
  U_SAMPLER: 5,
  V_SAMPLER: 6,
  ALPHA_SAMPLER: 7,
} as const;
