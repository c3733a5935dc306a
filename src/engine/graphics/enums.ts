import { NamedEnumTools } from './NamedEnumTools';

// Scene packages store many of these numbers: members are never renumbered.

export enum RenderingApi {
  NULL,
  OpenGlEs,
  OpenGl,
  Directx11,
  Metal,
  Stage3D,
  WebGL,
}
export const RenderingApiTools = new NamedEnumTools<RenderingApi>(
  'lumerin.graphics.IGraphicsDevice.RenderingApi',
  RenderingApi,
  {
    parsed: { Null: RenderingApi.NULL, STAGE_3D: RenderingApi.Stage3D, WEB_GL: RenderingApi.WebGL },
  },
);

export enum GraphicsDeviceStatus {
  NotReady,
  Ready,
  Lost,
}

export enum GraphicsDeviceCapabilities {
  None = 0,
  MapBufferRange = 1,
  Instancing = 2,
  Vao = 4,
  BlendMinMax = 8,
  Bgra = 16,
  Depth24 = 32,
  DepthTexture = 64,
  TextureLodBias = 128,
  DebugLabel = 256,
  User = 512,
}
export const GraphicsDeviceCapabilitiesTools = new NamedEnumTools<GraphicsDeviceCapabilities>(
  'lumerin.graphics.IGraphicsDevice.GraphicsDeviceCapabilities',
  GraphicsDeviceCapabilities,
);

export enum InterruptBatchReason {
  None = 0,
  Flush = 1,
  RenderBufferChange = 2,
  ProjectionChange = 4,
  BlendStateChange = 8,
  SamplerStateChange = 16,
  RasterizerStateChange = 32,
  DepthStencilStateChange = 64,
  EffectChange = 128,
  PrimitiveChange = 256,
  TextureChange = 512,
  IndicesBufferFull = 1024,
  VerticesBufferFull = 2048,
  RenderObjectRender = 4096,
  All = 65535,
}
export const InterruptBatchReasonTools = new NamedEnumTools<InterruptBatchReason>(
  'lumerin.graphics.batching.IRenderBuffer.InterruptBatchReason',
  InterruptBatchReason,
);

export enum MultiMaskFlags {
  None = 0,
  EnableMask1 = 1,
  NearestMask1 = 2,
  EnableMask2 = 4,
  NearestMask2 = 8,
  EnableMask3 = 16,
  NearestMask3 = 32,
  EnableMask4 = 64,
  NearestMask4 = 128,
  EnableAll = 85,
}
export const MultiMaskFlagsTools = new NamedEnumTools<MultiMaskFlags>(
  'lumerin.graphics.effects.MultiMask.MultiMaskFlags',
  MultiMaskFlags,
  {
    printed: { [MultiMaskFlags.EnableMask2]: 'ENABLE_MASK_2' },
  },
);

/** The flags of the single mask, and of each unit of the multi-mask before they are shifted to its place. */
export enum MaskFlags {
  None = 0,
  Enable = 1,
  Nearest = 2,
}

export enum MaskMode {
  Add,
  Multiply,
  Xor,
}

/** How a colour meets the texture's colour. */
export enum TextureFunction {
  Modulate,
  Add,
}

export enum BlendFactor {
  Zero,
  One,
  SourceColor,
  InverseSourceColor,
  SourceAlpha,
  InverseSourceAlpha,
  DestinationColor,
  InverseDestinationColor,
  DestinationAlpha,
  InverseDestinationAlpha,
}
export const BlendFactorTools = new NamedEnumTools<BlendFactor>(
  'lumerin.graphics.states.BlendDescription.BlendFactor',
  BlendFactor,
);

export enum BlendFunction {
  Add,
  Subtract,
  ReverseSubtract,
  Min,
  Max,
}

export enum ColorWriteMask {
  None = 0,
  Red = 1,
  Green = 2,
  Blue = 4,
  Alpha = 8,
  All = 15,
}

export enum CompareFunction {
  Never,
  Less,
  LessOrEqual,
  Greater,
  GreaterOrEqual,
  Equal,
  NotEqual,
  Always,
}

export enum StencilOperation {
  Keep,
  Zero,
  Replace,
  Increment,
  Decrement,
  Invert,
}

/** The first word is the filter inside a level, the second that between levels. */
export enum TextureFilter {
  NearestMipNearest,
  NearestMipLinear,
  LinearMipNearest,
  LinearMipLinear,
}

export enum TextureAddressMode {
  Wrap,
  Clamp,
  Mirror,
}

export enum CullMode {
  None,
  Front,
  Back,
}

export enum FillMode {
  Solid,
  Wireframe,
}

export enum PrimitiveType {
  TriangleList,
  TriangleStrip,
  LineList,
  LineStrip,
}

export enum ClearPlane {
  Color = 1,
  Depth = 2,
  Stencil = 4,
  All = 7,
}

export enum BufferType {
  Vertex,
  Index,
}

export enum BufferUsage {
  Static,
  Dynamic,
  Stream,
}

export enum VertexFormat {
  Vector2D,
  Vector3D,
  Color,
  ColorF,
  Matrix2D,
  Vector4D,
}

export enum VertexUsage {
  Position,
  TextureCoordinate,
  Origin,
  Transform,
  Color,
  Normal,
  Tangent,
  /** Which of the bound textures a vertex reads, and how. */
  TextureSlot,
}

export enum ProjectionMode {
  Orthogonal,
  OrthogonalFarNear,
  Perspective,
  PerspectiveFieldOfView,
}

export enum ScaleOption {
  None = 0,
  Resize = 2,
  KeepAspectRatio = 4,
}

export enum SurfaceFormat {
  Unknown,
  Rgb888,
  Rgba8888,
  Bgra8888,
  Rgb565,
  Rgba4444,
  Argb4444,
  Rgba5551,
  Argb1555,
  RgbPvrtc2Bpp,
  RgbaPvrtc2Bpp,
  RgbPvrtc4Bpp,
  RgbaPvrtc4Bpp,
  Luminance8,
  LuminanceAlpha88,
  Alpha8,
  Depth24Stencil8 = 19,
  Depth16,
  RgbS3tcDxt1,
  RgbaS3tcDxt1,
  RgbaS3tcDxt3,
  RgbaS3tcDxt5,
  Rgb8Etc2,
  Rgba8Etc2Eac,
  Etc1Rgb8,
  /** ETC1 whose alpha comes in a second texture. */
  Etc1Rgb8Alpha,
  RgbaAstc4x4,
  RgbaAstc5x4,
  RgbaAstc5x5,
  RgbaAstc6x5,
  RgbaAstc6x6,
  RgbaAstc8x5,
  RgbaAstc8x6,
  RgbaAstc8x8,
  RgbaAstc10x5,
  RgbaAstc10x6,
  RgbaAstc10x8,
  RgbaAstc10x10,
  RgbaAstc12x10,
  RgbaAstc12x12,
}
