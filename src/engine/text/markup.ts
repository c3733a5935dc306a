import { GlyphLine } from './glyphs';
import { appendGlyphs, isSpace } from './glyphTools';
import { CARRIAGE_RETURN } from './Tokenizer';

/** Which tokens stand in which line. */
export class Markup {
  map: number[][] = [];
  tokens: readonly GlyphLine[] = [];
}

export interface IMarkupCreator {
  createMarkup(tokens: readonly GlyphLine[], maxWidth: number, first: number, count: number, result: Markup): void;
}

export const isReturnCaret = (token: GlyphLine) => token.count === 1 && token.glyphs[0]!.id === CARRIAGE_RETURN;
export const isSpaceToken = (token: GlyphLine) => token.count === 1 && isSpace(token.glyphs[0]!.id);

class MarkupWriter {
  private line: number[] = [];
  private width = 0;
  private isWrapped = false;

  constructor(
    private readonly markup: Markup,
    tokens: readonly GlyphLine[],
    private readonly maxWidth: number,
  ) {
    markup.map = [];
    markup.tokens = tokens;
  }

  get isLineEmpty() {
    return this.line.length === 0;
  }

  fits(token: GlyphLine) {
    return this.width + token.bounds.width <= this.maxWidth;
  }

  add(index: number) {
    const token = this.markup.tokens[index]!;
    this.line.push(index);
    // The space at which a line was wrapped is not shown, so it must not push a word out.
    if (!(this.isWrapped && this.width === 0 && isSpaceToken(token))) this.width += token.bounds.width;
  }

  addLine() {
    const last = this.markup.tokens[this.line.at(-1) ?? -1];
    this.isWrapped = last !== undefined && !isReturnCaret(last);
    this.markup.map.push(this.line);
    this.line = [];
    this.width = 0;
  }
}

/** Cuts a word that is wider than a whole line. */
export class SplittingMarkupCreator implements IMarkupCreator {
  createMarkup(given: readonly GlyphLine[], maxWidth: number, first: number, count: number, result: Markup) {
    const tokens = [...given];
    const writer = new MarkupWriter(result, tokens, maxWidth);
    for (let index = first, end = first + count; index < end;) {
      const token = tokens[index]!;
      if (isReturnCaret(token) || writer.fits(token)) {
        writer.add(index++);
        if (isReturnCaret(token)) writer.addLine();
        continue;
      }
      if (writer.isLineEmpty) {
        const parts = splitToken(token, maxWidth);
        tokens.splice(index, 1, ...parts);
        end += parts.length - 1;
        writer.add(index++);
      }
      writer.addLine();
    }
    if (!writer.isLineEmpty) writer.addLine();
  }
}

/** Lets a word that is wider than a whole line stand alone. */
export class WholeTokenMarkupCreator implements IMarkupCreator {
  createMarkup(tokens: readonly GlyphLine[], maxWidth: number, first: number, count: number, result: Markup) {
    const writer = new MarkupWriter(result, tokens, maxWidth);
    const end = first + count;
    const skipSpaces = (index: number) => {
      while (index < end && isSpaceToken(tokens[index]!)) index++;
      return index;
    };
    const skipReturnCaret = (index: number) => (index < end && isReturnCaret(tokens[index]!) ? index + 1 : index);
    for (let index = first; index < end;) {
      if (isReturnCaret(tokens[index]!)) {
        writer.addLine();
        index = skipSpaces(index + 1);
      } else if (writer.fits(tokens[index]!)) {
        writer.add(index++);
      } else {
        if (writer.isLineEmpty) writer.add(index++);
        writer.addLine();
        index = skipReturnCaret(skipSpaces(index));
      }
    }
    if (!writer.isLineEmpty) writer.addLine();
  }
}

export const SPLIT_TOKEN_MARKUP: IMarkupCreator = /* @__PURE__ */ new SplittingMarkupCreator();

/** The part that fits, at least one glyph, and the rest if there is any. */
function splitToken(token: GlyphLine, width: number): GlyphLine[] {
  let count = 1;
  for (let used = token.advance[0]!; count < token.count && used + token.advance[count]! <= width; count++) {
    used += token.advance[count]!;
  }
  return count < token.count ? [slice(token, 0, count), slice(token, count, token.count - count)] : [token];
}

function slice(token: GlyphLine, first: number, count: number) {
  const part = GlyphLine.createEmptyGlyphLine();
  part.color = token.color;
  part.subGlyphs.reset(token.subGlyphs.rows, count);
  appendGlyphs(part, token, first, count);
  return part;
}
