import type { AbstractGlyphMap } from './AbstractGlyphMap';
import { GlyphDirtyFlags, GlyphProvider } from './GlyphProvider';
import { ColoredGlyphLine, UNTINTED } from './glyphs';
import { calculateGlyphLineBounds, GlyphLayoutParameters } from './glyphTools';
import { COLOR_TOKENIZER, ColorToken, hasColorTags } from './Tokenizer';

/** A text as one line of glyphs. */
export class GlyphLineProvider extends GlyphProvider {
  private readonly _glyphLine = ColoredGlyphLine.createDefault();

  constructor() {
    super(new GlyphLayoutParameters());
  }

  getGlyphLine(): ColoredGlyphLine {
    const line = this._glyphLine;
    const flags = this.takeDirtyFlags();
    if (flags === GlyphDirtyFlags.None) return line;
    if (this._glyphMap) {
      if (flags & GlyphDirtyFlags.Text) this.findGlyphs(this._glyphMap, line);
      calculateGlyphLineBounds(this._glyphMap, line, this._parameters);
    } else {
      line.bounds.height = 0;
      line.bounds.width = 0;
      line.count = 0;
    }
    return line;
  }

  private findGlyphs(glyphMap: AbstractGlyphMap, line: ColoredGlyphLine) {
    const text = this._text.includes('\n') ? this._text.replace(/\r?\n/g, ' ') : this._text;
    line.subGlyphs.reserve(glyphMap.subLayersCount, text.length);
    if (!hasColorTags(text)) {
      line.count = glyphMap.getGlyphs(text, line.glyphs, line.subGlyphs);
      line.colors = undefined;
      return;
    }
    line.count = 0;
    line.colors = [];
    let color = UNTINTED;
    for (const token of COLOR_TOKENIZER.tokenize(text)) {
      if (token instanceof ColorToken) color = token.color;
      else line.count += glyphMap.getGlyphs(token.text, line.glyphs, line.subGlyphs, line.count);
      while (line.colors.length < line.count) line.colors.push(color);
    }
  }
}
