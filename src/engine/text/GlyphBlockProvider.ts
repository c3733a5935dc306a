import type { ISize } from '../graphics/math/Size';
import type { AbstractGlyphMap } from './AbstractGlyphMap';
import { GlyphBlockCreator } from './GlyphBlockCreator';
import { GlyphBlockJustifier } from './GlyphBlockJustifier';
import { GlyphDirtyFlags, GlyphProvider } from './GlyphProvider';
import { GlyphBlock, GlyphLine, UNTINTED } from './glyphs';
import { calculateGlyphLineBounds, GlyphLayoutParameters } from './glyphTools';
import { Markup, SPLIT_TOKEN_MARKUP } from './markup';
import { CARRIAGE_RETURN, ColorToken, SPLIT_SPACE_TOKENIZER } from './Tokenizer';

const SMALLEST_SCALE = 0.05;
/** Best fit shrinks a text this far before it cuts a word. */
const WHOLE_WORDS_SCALE = 0.5;
const FIT_STEPS = 7;

export class GlyphBlockParameters extends GlyphLayoutParameters {
  /** The width of the box; without one, lines end only at line breaks. */
  width = 0;
  height = 0;
  horizontalJustify = false;
  verticalJustify = false;
  /** Shrinks the text, and wraps it anew, until the box holds it. */
  bestFit = false;
}

/** A text as lines of glyphs that are no wider than their box. */
export class GlyphBlockProvider extends GlyphProvider<GlyphBlockParameters> {
  private readonly block = new GlyphBlock();
  private tokens: GlyphLine[] = [];
  private scale = 1;

  constructor(
    private readonly tokenizer = SPLIT_SPACE_TOKENIZER,
    private readonly markupCreator = SPLIT_TOKEN_MARKUP,
    private readonly justifier = new GlyphBlockJustifier(),
    private readonly blockCreator = new GlyphBlockCreator(),
  ) {
    super(new GlyphBlockParameters());
  }

  /** The scale at which best fit wants the block drawn. */
  get fitScale() {
    this.getGlyphBlock();
    return this.scale;
  }

  setBox({ width, height }: ISize) {
    this.setParameter('width', width);
    this.setParameter('height', height);
  }

  getGlyphBlock(): GlyphBlock {
    const flags = this.takeDirtyFlags();
    if (flags === GlyphDirtyFlags.None) return this.block;
    const glyphMap = this._glyphMap;
    if (flags & GlyphDirtyFlags.Text) this.tokens = glyphMap ? this.createTokens(glyphMap) : [];
    for (const token of this.tokens) calculateGlyphLineBounds(glyphMap!, token, this._parameters);
    this.wrap(1);
    if (this._parameters.bestFit) this.shrinkToFit();
    this.justify();
    return this.block;
  }

  private createTokens(glyphMap: AbstractGlyphMap) {
    const lines: GlyphLine[] = [];
    let color = UNTINTED;
    for (const token of this.tokenizer.tokenize(this._text)) {
      if (token instanceof ColorToken) {
        color = token.color;
        continue;
      }
      const line = GlyphLine.createEmptyGlyphLine();
      line.color = color;
      line.subGlyphs.reset(glyphMap.subLayersCount, token.text.length);
      line.count = glyphMap.getGlyphs(token.text, line.glyphs, line.subGlyphs);
      if (line.count > 0) lines.push(line);
    }
    return lines;
  }

  private wrap(scale: number) {
    const { width, lineSpacing } = this._parameters;
    const markup = new Markup();
    this.markupCreator.createMarkup(this.tokens, width > 0 ? width / scale : Infinity, 0, this.tokens.length, markup);
    this.blockCreator.createGlyphBlock(markup, this._glyphMap?.metrics.lineHeight ?? 0, lineSpacing, this.block);
    this.scale = scale;
  }

  private shrinkToFit() {
    if (this.fits()) return;
    let fitting = SMALLEST_SCALE;
    let tooLarge = 1;
    for (let step = 0; step < FIT_STEPS; step++) {
      this.wrap((fitting + tooLarge) / 2);
      if (this.fits()) fitting = this.scale;
      else tooLarge = this.scale;
    }
    if (this.scale !== fitting) this.wrap(fitting);
  }

  private fits() {
    const { width, height } = this._parameters;
    if (height > 0 && this.block.bounds.height * this.scale > height) return false;
    if (width <= 0 || this.scale <= WHOLE_WORDS_SCALE) return true;
    return this.tokens.every((token) => token.bounds.width * this.scale <= width);
  }

  private justify() {
    const { width, height, horizontalJustify, verticalJustify } = this._parameters;
    const { glyphsLines, bounds } = this.block;
    if (horizontalJustify) {
      // The last line of a paragraph stays short.
      for (const line of glyphsLines.slice(0, -1)) {
        if (line.glyphs[line.count - 1]?.id === CARRIAGE_RETURN) continue;
        this.justifier.justifyLineHorizontally(line, width / this.scale);
        bounds.width = Math.max(bounds.width, line.bounds.width);
      }
    }
    if (verticalJustify && glyphsLines.length > 1 && height / this.scale > bounds.height) {
      this.block.verticalJustify = (height / this.scale - bounds.height) / (glyphsLines.length - 1);
      bounds.height = height / this.scale;
    }
  }
}
