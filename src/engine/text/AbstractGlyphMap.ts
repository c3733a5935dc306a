import { Signal } from '#core/signals/Signal';
import type { Texture2D } from '../graphics/textures/Texture2D';
import { DisposableResource } from '../resources/DisposableResource';
import { FontMetrics, type Glyph, type GlyphMatrix, type RenderGlyph, type SubGlyph } from './glyphs';
import { placeQuad } from './glyphTools';

/** Turns characters into glyphs. */
export abstract class AbstractGlyphMap extends DisposableResource {
  /** Texts that use the map have to be laid out again. */
  readonly changed = new Signal();
  readonly metrics = new FontMetrics();

  abstract get texture(): Texture2D | undefined;
  /** Fills the arrays from the index `start` on and gives the number of glyphs written, at most one per code unit. */
  abstract getGlyphs(text: string, glyphs: Glyph[], subGlyphs: GlyphMatrix<SubGlyph>, start?: number): number;

  get subLayersCount() {
    return 0;
  }

  /** Whether the pictures of the glyphs are made for the size at which they appear on the screen. */
  get followsScreen() {
    return false;
  }

  getKerning(_left: Glyph, _right: Glyph) {
    return 0;
  }

  /** Makes the quad of a glyph whose pen stands at x, in the line whose top is y. */
  placeGlyph(glyph: Glyph, x: number, y: number, _pixelsPerUnit: number, quad: RenderGlyph) {
    placeQuad(glyph, x, y, quad);
  }
}

/** Stands in for a font that is not there. */
export class EmptyGlyphMap extends AbstractGlyphMap {
  get texture() {
    return undefined;
  }

  getGlyphs() {
    return 0;
  }
}
