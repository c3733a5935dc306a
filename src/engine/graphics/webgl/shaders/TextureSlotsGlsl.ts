/** The bytes of `av_Slot`: the slot, then 255 for a texture that holds alpha only, then 255 for no texture at all. */
const VERTEX_SHADER = /* glsl */ `
attribute highp vec2 av_Pos;
attribute highp vec2 av_TexCoord;
attribute lowp vec4 av_Color;
attribute mediump vec4 av_Slot;
uniform highp mat4 uv_Projection;
varying highp vec2 outCoord;
varying lowp vec4 outColor;
varying mediump vec3 outSlot;

void main() {
  outCoord = av_TexCoord;
  outColor = vec4(av_Color.rgb * av_Color.a, av_Color.a);
  outSlot = vec3(av_Slot.x * 255.0, av_Slot.yz);
  gl_Position = uv_Projection * vec4(av_Pos, 0.0, 1.0);
}
`;

/** Halves the slots with each question, so that eight need three. */
function readSlot(first: number, count: number): string {
  if (count === 1) return `color = texture2D(us_slot${first}, outCoord);`;
  const half = count >> 1;
  return `if (outSlot.x < ${first + half - 0.5}) { ${readSlot(first, half)} } else { ${readSlot(first + half, count - half)} }`;
}

const fragmentShader = (slotCount: number) => /* glsl */ `precision mediump float;
uniform lowp sampler2D ${Array.from({ length: slotCount }, (_, slot) => `us_slot${slot}`).join(', ')};
varying highp vec2 outCoord;
varying lowp vec4 outColor;
varying mediump vec3 outSlot;

void main() {
  lowp vec4 color;
  ${readSlot(0, slotCount)}
  gl_FragColor = max(vec4(color.rgb + color.a * outSlot.y, color.a), outSlot.z) * outColor;
}
`;

/** The plain sprite program for quads of several premultiplied textures in one draw. */
export const TextureSlotsGlsl = { VERTEX_SHADER, fragmentShader };
