import { TEXTURE_SAMPLING } from './glslPieces';

const FRAGMENT_SHADER = /* glsl */ `precision mediump float;
${TEXTURE_SAMPLING}
#ifdef TEXTURING
varying highp vec2 outCoord;
uniform lowp sampler2D us_0;
#endif
#ifdef SEPARATE_ALPHA
uniform lowp sampler2D us_A;
#endif
#ifdef COLORING
varying lowp vec4 outColor;
#endif
uniform mediump vec3 br, middle, yconv;
uniform mediump float ctr, sat;
uniform mediump mat3 hue;

void main() {
#if defined(TEXTURING)
  mediump vec4 color = SAMPLE(us_0, outCoord, bias.x);
#ifdef SEPARATE_ALPHA
  color.a = FETCH(us_A, outCoord, bias.x).r;
#endif
#elif defined(COLORING)
  mediump vec4 color = outColor;
#else
  mediump vec4 color = vec4(1.0);
#endif

#if defined(BRIGHTNESS)
  color.rgb += br * COVERAGE(color);
#elif defined(CONTRAST)
  color.rgb = (color.rgb - middle * COVERAGE(color)) * ctr + middle * COVERAGE(color);
#elif defined(HUE)
  color.rgb = hue * color.rgb;
#elif defined(SATURATION)
  color.rgb = color.rgb * sat + dot(color.rgb, yconv);
#endif

#if defined(TEXTURING) && defined(COLORING)
  color *= vec4(outColor.rgb * COVERAGE(outColor), outColor.a);
#endif
  gl_FragColor = color;
}
`;

/** One colour adjustment, and then the node's colour. Its vertex text is that of `DefaultGlsl`. */
export const ImageAdjustGlsl = { FRAGMENT_SHADER };
