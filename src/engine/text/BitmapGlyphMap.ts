import type { Texture2D } from '../graphics/textures/Texture2D';
import { DisposableExtension } from '../resources/DisposableExtension';
import { AbstractGlyphMap } from './AbstractGlyphMap';
import type { KerningRecord } from './BitmapFontResource';
import { Glyph, type GlyphMatrix, type SubGlyph } from './glyphs';
import { isControl, isSpace } from './glyphTools';

const QUESTION_MARK = 63;
const pairKey = (first: number, second: number) => first * 0x110000 + second;

/** A font whose glyphs an artist has drawn into a texture. */
export class BitmapGlyphMap extends AbstractGlyphMap {
  private readonly kernings: ReadonlyMap<number, number>;

  constructor(
    private readonly sheet: Texture2D,
    private readonly indexById: ReadonlyMap<number, number>,
    private readonly glyphs: readonly Glyph[],
    private readonly subGlyphs: GlyphMatrix<SubGlyph>,
    kernings: readonly KerningRecord[],
    baseLine: number,
    lineHeight: number,
  ) {
    super();
    DisposableExtension.addReference(sheet);
    this.kernings = new Map(kernings.map(({ first, second, amount }) => [pairKey(first, second), amount]));
    this.metrics.setLine(baseLine, lineHeight);
  }

  get texture() {
    return this.sheet;
  }

  override get subLayersCount() {
    return this.subGlyphs.rows;
  }

  /** A character that the font lacks is taken in the other letter case, else shown as "?", else left out. */
  getGlyphs(text: string, glyphs: Glyph[], subGlyphs: GlyphMatrix<SubGlyph>, start = 0) {
    let column = start;
    for (const character of text) {
      const id = character.codePointAt(0)!;
      const index = isControl(id) ? undefined : (this.indexById.get(id) ?? this.findSubstitute(character, id));
      const glyph = index === undefined ? this.createBlank(id) : this.glyphs[index];
      if (!glyph) continue;
      for (let row = 0; row < subGlyphs.rows; row++) {
        subGlyphs.set(row, column, index === undefined ? undefined : this.subGlyphs.get(row, index));
      }
      glyphs[column++] = glyph;
    }
    return column - start;
  }

  override getKerning(left: Glyph, right: Glyph) {
    return this.kernings.size > 0 ? (this.kernings.get(pairKey(left.id, right.id)) ?? 0) : 0;
  }

  protected override onDisposing(disposing: boolean) {
    DisposableExtension.release(this.sheet);
    super.onDisposing(disposing);
  }

  private findSubstitute(character: string, id: number) {
    if (isSpace(id)) return undefined;
    const indexOf = (other: string) => this.indexById.get(other.codePointAt(0)!);
    return indexOf(character.toUpperCase()) ?? indexOf(character.toLowerCase()) ?? this.indexById.get(QUESTION_MARK);
  }

  /** Spaces and line breaks work in every font. */
  private createBlank(id: number) {
    const { lineHeight } = this.metrics;
    if (isSpace(id)) return new Glyph({ id, xAdvance: Math.round(lineHeight / 4) }, lineHeight);
    return isControl(id) ? new Glyph({ id }, lineHeight) : undefined;
  }
}
