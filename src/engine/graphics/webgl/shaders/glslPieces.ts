// What the texts of several flat programs have in common.

/** The attributes of a quad, streamed or instanced, and the functions `quadPosition()` and `quadTexCoord()`. */
export const QUAD_VERTEX_INPUT = /* glsl */ `
#ifdef POSITION3D
attribute mediump vec3 av_Pos;
#else
attribute mediump vec2 av_Pos;
#endif
#ifdef TEXTURING
attribute highp vec2 av_TexCoord;
#endif
#ifdef INSTANCING
attribute mediump vec4 av_PosInstance;
attribute highp vec4 av_TexInstance;
attribute mediump vec2 av_Origin;
attribute mediump vec4 av_Transform;
#endif
uniform mediump mat4 uv_Projection;

highp vec4 quadPosition() {
#if defined(INSTANCING)
  highp vec2 own = av_Pos.xy * av_PosInstance.zw - av_Origin;
  return vec4(vec2(dot(av_Transform.xy, own), dot(av_Transform.zw, own)) + av_PosInstance.xy, 0.0, 1.0);
#elif defined(POSITION3D)
  return vec4(av_Pos, 1.0);
#else
  return vec4(av_Pos, 0.0, 1.0);
#endif
}

#ifdef TEXTURING
highp vec2 quadTexCoord() {
#ifdef INSTANCING
  highp vec2 coord = av_TexInstance.xy + av_TexCoord * av_TexInstance.zw;
#else
  highp vec2 coord = av_TexCoord;
#endif
#ifdef RENDERTARGET
  coord.y = 1.0 - coord.y;
#endif
  return coord;
}
#endif
`;

/** `SAMPLE(sampler, coord, bias)` reads a texture as a colour; `COVERAGE(color)` is what offsets are multiplied by. */
export const TEXTURE_SAMPLING = /* glsl */ `
#ifdef MIPS
uniform lowp vec4 bias;
#define FETCH(sampler, coord, lod) texture2D(sampler, coord, lod)
#else
#define FETCH(sampler, coord, lod) texture2D(sampler, coord)
#endif

#if defined(ALPHATEXTURE) && defined(PREMULTALPHA)
#define SAMPLE(sampler, coord, lod) FETCH(sampler, coord, lod).aaaa
#elif defined(ALPHATEXTURE)
#define SAMPLE(sampler, coord, lod) vec4(1.0, 1.0, 1.0, FETCH(sampler, coord, lod).a)
#else
#define SAMPLE(sampler, coord, lod) FETCH(sampler, coord, lod)
#endif

#ifdef PREMULTALPHA
#define COVERAGE(color) color.a
#else
#define COVERAGE(color) 1.0
#endif
`;
