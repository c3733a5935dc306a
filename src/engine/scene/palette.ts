import { ColorTools } from '../graphics/math/ColorTools';

/** The colours of the placeholder art, as 0xRRGGBB. */
export const palette = {
  night: 0x141026,
  dusk: 0x251c47,
  panel: 0x32285c,
  raised: 0x44377a,
  line: 0x6a5bb0,
  accent: 0x9d86ff,
  text: 0xf6f2ff,
  quiet: 0xb6abd8,
  gold: 0xffc247,
  go: 0x3fb52e,
  stop: 0xff6b6b,
  sky: 0x4fb4ff,
  pink: 0xff86c8,
  sand: 0xf3d6a0,
  white: 0xffffff,
  black: 0x000000,
} as const;

/** A colour of the palette, or the one that belongs to the name of a machine, feature, symbol or item. */
export type Tint = keyof typeof palette | { readonly of: string };

/** The packed colour, as nodes take it. A name gives the same colour everywhere, so that a thing is recognised. */
export function colorOf(tint: Tint, opacity = 1): number {
  const rgb = typeof tint === 'string' ? palette[tint] : brightColor(hueOf(tint.of));
  return ColorTools.fromRgb(rgb, Math.round(255 * opacity));
}

function hueOf(name: string): number {
  let hue = 7;
  for (let index = 0; index < name.length; index++) hue = (hue * 31 + name.charCodeAt(index)) % 360;
  return hue;
}

function brightColor(hue: number): number {
  const lightness = 0.62;
  const spread = 0.3;
  const channel = (turn: number) => {
    const sector = (turn + hue / 30) % 12;
    return Math.round(255 * (lightness - spread * Math.max(-1, Math.min(sector - 3, 9 - sector, 1))));
  };
  return (channel(0) << 16) | (channel(8) << 8) | channel(4);
}
