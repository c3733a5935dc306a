/** A rectangle of a font's texture, and where it is drawn relative to the pen. */
export interface SubGlyphRecord {
  readonly sourceX: number;
  readonly sourceY: number;
  readonly sourceWidth: number;
  readonly sourceHeight: number;
  readonly offsetX: number;
  readonly offsetY: number;
}

export interface GlyphRecord extends SubGlyphRecord {
  readonly id: number;
  readonly xAdvance: number;
}

export interface KerningRecord {
  readonly first: number;
  readonly second: number;
  readonly amount: number;
}

/** A bitmap font as a scene package holds it. */
export class BitmapFontResource {
  /** The error texts name this file of the package. */
  fileName = '';
  name = '';
  textureName = '';
  glyphs: readonly GlyphRecord[] = [];
  subGlyphRows = 0;
  /** Row by row, one column for each glyph. */
  subGlyphs: readonly SubGlyphRecord[] = [];
  kernings: readonly KerningRecord[] = [];
  baseLine = 0;
  lineHeight = 0;
}
