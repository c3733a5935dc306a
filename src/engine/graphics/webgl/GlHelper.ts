import { NotSupportedException } from '#core/errors';
import {
  BlendFactor,
  BlendFunction,
  BufferType,
  BufferUsage,
  CompareFunction,
  CullMode,
  PrimitiveType,
  StencilOperation,
  SurfaceFormat,
  TextureAddressMode,
  TextureFilter,
} from '../enums';
import { SurfaceFormatTools } from '../textures/SurfaceFormatTools';
import { Gl } from './Gl';

function unsupported(what: string): never {
  throw new NotSupportedException(`lumerin.internal.opengl.GlHelper.${what}`);
}

function mapping<E extends number>(name: string, table: Record<E, number>) {
  return (value: E): number => table[value] ?? unsupported(name);
}

const formats: Partial<Record<SurfaceFormat, number>> = {
  [SurfaceFormat.Rgb888]: Gl.RGB,
  [SurfaceFormat.Rgba8888]: Gl.RGBA,
  [SurfaceFormat.Bgra8888]: Gl.RGBA,
  [SurfaceFormat.Rgb565]: Gl.RGB,
  [SurfaceFormat.Rgba4444]: Gl.RGBA,
  [SurfaceFormat.Rgba5551]: Gl.RGBA,
  [SurfaceFormat.RgbPvrtc2Bpp]: Gl.COMPRESSED_RGB_PVRTC_2BPPV1,
  [SurfaceFormat.RgbaPvrtc2Bpp]: Gl.COMPRESSED_RGBA_PVRTC_2BPPV1,
  [SurfaceFormat.RgbPvrtc4Bpp]: Gl.COMPRESSED_RGB_PVRTC_4BPPV1,
  [SurfaceFormat.RgbaPvrtc4Bpp]: Gl.COMPRESSED_RGBA_PVRTC_4BPPV1,
  [SurfaceFormat.Luminance8]: Gl.LUMINANCE,
  [SurfaceFormat.LuminanceAlpha88]: Gl.LUMINANCE_ALPHA,
  [SurfaceFormat.Alpha8]: Gl.ALPHA,
  [SurfaceFormat.Depth24Stencil8]: Gl.DEPTH_STENCIL,
  [SurfaceFormat.Depth16]: Gl.DEPTH_COMPONENT,
  [SurfaceFormat.RgbS3tcDxt1]: Gl.COMPRESSED_RGB_S3TC_DXT1,
  [SurfaceFormat.RgbaS3tcDxt1]: Gl.COMPRESSED_RGBA_S3TC_DXT1,
  [SurfaceFormat.RgbaS3tcDxt3]: Gl.COMPRESSED_RGBA_S3TC_DXT3,
  [SurfaceFormat.RgbaS3tcDxt5]: Gl.COMPRESSED_RGBA_S3TC_DXT5,
  [SurfaceFormat.Rgb8Etc2]: Gl.COMPRESSED_RGB8_ETC2,
  [SurfaceFormat.Rgba8Etc2Eac]: Gl.COMPRESSED_RGBA8_ETC2_EAC,
  [SurfaceFormat.Etc1Rgb8]: Gl.ETC1_RGB8,
  [SurfaceFormat.Etc1Rgb8Alpha]: Gl.ETC1_RGB8,
};

/** All other formats have one byte for each channel, or are compressed. */
const packedPixelTypes: Partial<Record<SurfaceFormat, number>> = {
  [SurfaceFormat.Rgb565]: Gl.UNSIGNED_SHORT_5_6_5,
  [SurfaceFormat.Rgba4444]: Gl.UNSIGNED_SHORT_4_4_4_4,
  [SurfaceFormat.Rgba5551]: Gl.UNSIGNED_SHORT_5_5_5_1,
  [SurfaceFormat.Depth24Stencil8]: Gl.UNSIGNED_INT_24_8,
  [SurfaceFormat.Depth16]: Gl.UNSIGNED_SHORT,
};

function findFormat(format: SurfaceFormat) {
  const isAstc = format >= SurfaceFormat.RgbaAstc4x4 && format <= SurfaceFormat.RgbaAstc12x12;
  return isAstc ? Gl.COMPRESSED_RGBA_ASTC_4X4 + format - SurfaceFormat.RgbaAstc4x4 : formats[format];
}

/** The one place where the engine's enumerations become GL constants. */
export class GlHelper {
  static readonly blendFactor2Gl = mapping<BlendFactor>('blendFactor2Gl', {
    [BlendFactor.Zero]: Gl.ZERO,
    [BlendFactor.One]: Gl.ONE,
    [BlendFactor.SourceColor]: Gl.SRC_COLOR,
    [BlendFactor.InverseSourceColor]: Gl.ONE_MINUS_SRC_COLOR,
    [BlendFactor.SourceAlpha]: Gl.SRC_ALPHA,
    [BlendFactor.InverseSourceAlpha]: Gl.ONE_MINUS_SRC_ALPHA,
    [BlendFactor.DestinationColor]: Gl.DST_COLOR,
    [BlendFactor.InverseDestinationColor]: Gl.ONE_MINUS_DST_COLOR,
    [BlendFactor.DestinationAlpha]: Gl.DST_ALPHA,
    [BlendFactor.InverseDestinationAlpha]: Gl.ONE_MINUS_DST_ALPHA,
  });
  static readonly blendFunction2Gl = mapping<BlendFunction>('blendFunction2Gl', {
    [BlendFunction.Add]: Gl.FUNC_ADD,
    [BlendFunction.Subtract]: Gl.FUNC_SUBTRACT,
    [BlendFunction.ReverseSubtract]: Gl.FUNC_REVERSE_SUBTRACT,
    [BlendFunction.Min]: Gl.MIN,
    [BlendFunction.Max]: Gl.MAX,
  });
  static readonly minFilter2GL = mapping<TextureFilter>('minFilter2GL', {
    [TextureFilter.NearestMipNearest]: Gl.NEAREST_MIPMAP_NEAREST,
    [TextureFilter.NearestMipLinear]: Gl.NEAREST_MIPMAP_LINEAR,
    [TextureFilter.LinearMipNearest]: Gl.LINEAR_MIPMAP_NEAREST,
    [TextureFilter.LinearMipLinear]: Gl.LINEAR_MIPMAP_LINEAR,
  });
  static readonly magFilter2GL = mapping<TextureFilter>('magFilter2GL', {
    [TextureFilter.NearestMipNearest]: Gl.NEAREST,
    [TextureFilter.NearestMipLinear]: Gl.NEAREST,
    [TextureFilter.LinearMipNearest]: Gl.LINEAR,
    [TextureFilter.LinearMipLinear]: Gl.LINEAR,
  });
  static readonly addressMode2Gl = mapping<TextureAddressMode>('addressMode2Gl', {
    [TextureAddressMode.Wrap]: Gl.REPEAT,
    [TextureAddressMode.Clamp]: Gl.CLAMP_TO_EDGE,
    [TextureAddressMode.Mirror]: Gl.MIRRORED_REPEAT,
  });
  static readonly compareFunc2Gl = mapping<CompareFunction>('compareFunc2Gl', {
    [CompareFunction.Never]: Gl.NEVER,
    [CompareFunction.Less]: Gl.LESS,
    [CompareFunction.LessOrEqual]: Gl.LEQUAL,
    [CompareFunction.Greater]: Gl.GREATER,
    [CompareFunction.GreaterOrEqual]: Gl.GEQUAL,
    [CompareFunction.Equal]: Gl.EQUAL,
    [CompareFunction.NotEqual]: Gl.NOTEQUAL,
    [CompareFunction.Always]: Gl.ALWAYS,
  });
  static readonly stencilOperation2GL = mapping<StencilOperation>('stencilOperation2GL', {
    [StencilOperation.Keep]: Gl.KEEP,
    [StencilOperation.Zero]: Gl.ZERO,
    [StencilOperation.Replace]: Gl.REPLACE,
    [StencilOperation.Increment]: Gl.INCR,
    [StencilOperation.Decrement]: Gl.DECR,
    [StencilOperation.Invert]: Gl.INVERT,
  });
  static readonly cullMode2Gl = mapping<CullMode>('cullMode2Gl', {
    [CullMode.None]: Gl.BACK,
    [CullMode.Front]: Gl.FRONT,
    [CullMode.Back]: Gl.BACK,
  });
  static readonly primitiveType2Gl = mapping<PrimitiveType>('primitiveType2Gl', {
    [PrimitiveType.TriangleList]: Gl.TRIANGLES,
    [PrimitiveType.TriangleStrip]: Gl.TRIANGLE_STRIP,
    [PrimitiveType.LineList]: Gl.LINES,
    [PrimitiveType.LineStrip]: Gl.LINE_STRIP,
  });
  static readonly bufferType2Gl = mapping<BufferType>('bufferType2Gl', {
    [BufferType.Vertex]: Gl.ARRAY_BUFFER,
    [BufferType.Index]: Gl.ELEMENT_ARRAY_BUFFER,
  });
  static readonly bufferUsage2Gl = mapping<BufferUsage>('bufferUsage2Gl', {
    [BufferUsage.Static]: Gl.STATIC_DRAW,
    [BufferUsage.Dynamic]: Gl.DYNAMIC_DRAW,
    [BufferUsage.Stream]: Gl.STREAM_DRAW,
  });
  static readonly indexSize2Gl = mapping<number>('indexSize2Gl', {
    1: Gl.UNSIGNED_BYTE,
    2: Gl.UNSIGNED_SHORT,
    4: Gl.UNSIGNED_INT,
  });

  static format2Gl(format: SurfaceFormat) {
    return findFormat(format) ?? unsupported(`format2Gl get ${SurfaceFormatTools.getName(format)}`);
  }

  static pixelType2Gl(format: SurfaceFormat) {
    if (!findFormat(format)) unsupported(`pixelType2Gl get ${SurfaceFormatTools.getName(format)}`);
    return packedPixelTypes[format] ?? Gl.UNSIGNED_BYTE;
  }
}
