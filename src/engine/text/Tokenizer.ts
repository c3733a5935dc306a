export const CARRIAGE_RETURN = 13;
const COLOR_TAG = '\x1b#';

export class TextToken {
  constructor(readonly text: string) {}
}

/** Colours the text behind it. The colour is packed, with premultiplied alpha. */
export class ColorToken {
  constructor(readonly color: number) {}
}

export type Token = TextToken | ColorToken;

export interface ITokenRecognizer {
  /** The token that begins at the position and where it ends, if one of this kind begins there. */
  tryRecognize(text: string, position: number): { token: Token; position: number } | undefined;
}

/** The escape character, "#" and up to four hexadecimal pairs: red, green, blue, alpha. Without alpha it is clear. */
export class ColorTagRecognizer implements ITokenRecognizer {
  tryRecognize(text: string, position: number) {
    if (!text.startsWith(COLOR_TAG, position)) return undefined;
    position += COLOR_TAG.length;
    const readChannel = () => {
      const pair = text.slice(position, position + 2);
      if (position + 2 >= text.length || !/^[\da-f]{2}$/i.test(pair)) return 0;
      position += 2;
      return parseInt(pair, 16);
    };
    const red = readChannel();
    const green = readChannel();
    const blue = readChannel();
    const alpha = readChannel();
    const faded = (channel: number) => (channel * alpha * 258) >> 16;
    return { token: new ColorToken(faded(red) | (faded(green) << 8) | (faded(blue) << 16) | (alpha << 24)), position };
  }
}

/** Makes a token of what a sticky pattern matches, with `replacement` as its text where one is given. */
class PatternRecognizer implements ITokenRecognizer {
  constructor(
    private readonly pattern: RegExp,
    private readonly replacement?: string,
  ) {}

  tryRecognize(text: string, position: number) {
    this.pattern.lastIndex = position;
    const match = this.pattern.exec(text)?.[0];
    return match ? { token: new TextToken(this.replacement ?? match), position: position + match.length } : undefined;
  }
}

export class Tokenizer {
  constructor(private readonly recognizers: readonly ITokenRecognizer[]) {}

  tokenize(text: string | undefined): Token[] {
    const tokens: Token[] = [];
    if (!text) return tokens;
    let plainStart = 0;
    for (let position = 0; position < text.length;) {
      const found = this.recognize(text, position);
      if (found) {
        if (position > plainStart) tokens.push(new TextToken(text.slice(plainStart, position)));
        tokens.push(found.token);
        position = found.position;
        plainStart = position;
      } else {
        position++;
      }
    }
    if (plainStart < text.length) tokens.push(new TextToken(text.slice(plainStart)));
    return tokens;
  }

  private recognize(text: string, position: number) {
    for (const recognizer of this.recognizers) {
      const found = recognizer.tryRecognize(text, position);
      if (found) return found;
    }
    return undefined;
  }
}

/** The tag of a packed colour that is not premultiplied. */
export const colorTag = (color: number) =>
  COLOR_TAG + [0, 8, 16, 24].map((shift) => ((color >> shift) & 255).toString(16).padStart(2, '0')).join('');
export const hasColorTags = (text: string) => text.includes(COLOR_TAG);

const colorTags = new ColorTagRecognizer();
const lineBreaks = new PatternRecognizer(/\r\n|\n|\r/y, '\r');
const spaces = new PatternRecognizer(/[ \t\u3000]/y);
// Chinese and Japanese wrap between any two signs, but not behind an opening bracket or before closing punctuation.
const ideographs = new PatternRecognizer(
  /[（「『【《]*[\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}][\p{M}、。，．！？：；）」』】》ー…!?,.]*/uy,
);

export const COLOR_TOKENIZER = new Tokenizer([colorTags]);
/** Cuts a text wherever a line may end. */
export const SPLIT_SPACE_TOKENIZER = new Tokenizer([colorTags, lineBreaks, spaces, ideographs]);
