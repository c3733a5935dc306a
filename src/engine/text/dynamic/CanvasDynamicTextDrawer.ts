import { ColorTools } from '../../graphics/math/ColorTools';
import { isNative } from '../../platform/hostSettings';
import { createTextCanvas, PAGE_FONT_FAMILY, setFont } from '../GlyphPainter';
import { unpremultiply } from '../renderers/RenderGlyphLineRenderer';
import { alignedOffset } from '../stretch';
import { COLOR_TOKENIZER, ColorToken, hasColorTags, type Token } from '../Tokenizer';
import { fontFamilyOf } from '../TtfGlyphMap';
import { BaseDynamicTextDrawer } from './BaseDynamicTextDrawer';
import type { DynamicTextInfo } from './DynamicTextInfo';
import { TextureTints } from './TextureTints';

/** Room for what reaches out of the lines, such as accents, in font sizes. */
const MARGIN = 0.25;
const LARGEST_SIDE = 2048;

/** Lets the page draw the text, which shapes and orders every script as it should. */
export class CanvasDynamicTextDrawer extends BaseDynamicTextDrawer {
  private readonly pen = createTextCanvas();

  protected render(info: DynamicTextInfo) {
    const { pen } = this;
    const { textBounds, glyphMapComponent } = info;
    if (!pen || textBounds.isEmpty) return undefined;
    const largestSide = Math.max(textBounds.width, textBounds.height) + 3 * MARGIN * glyphMapComponent.fontSize;
    const scale = Math.min(info.pixelsPerUnit, (LARGEST_SIDE - 2) / largestSide);
    const margin = info.horizontalClip ? 0 : Math.ceil(MARGIN * glyphMapComponent.fontSize * scale);
    const texture = this.pool.take(textBounds.width * scale + 2 * margin, textBounds.height * scale + 2 * margin);
    pen.canvas.width = texture.width;
    pen.canvas.height = texture.height;
    const tints = isNative() && hasColorTags(info.text) ? new TextureTints(texture, scale, margin) : undefined;
    this.drawLines(pen, info, scale, margin, tints);
    info.tintedParts = tints?.parts;
    this.pool.device.immediateContext.setData(texture, pen.canvas, 0);
    info.offset.set(-margin / scale, -margin / scale);
    info.formatBounds.set(texture.width / scale, texture.height / scale);
    return texture;
  }

  private drawLines(
    pen: CanvasRenderingContext2D,
    info: DynamicTextInfo,
    scale: number,
    margin: number,
    tints: TextureTints | undefined,
  ) {
    const { fontSize, ttfGlyphMap } = info.glyphMapComponent;
    const { baseLine = fontSize, lineHeight = fontSize } = ttfGlyphMap?.metrics ?? {};
    setFont(pen, fontFamilyOf(this.stream) ?? PAGE_FONT_FAMILY, fontSize * scale, info.bold);
    pen.fillStyle = 'white';
    pen.fontKerning = info.useKerning ? 'normal' : 'none';
    pen.letterSpacing = `${info.letterSpacing * scale}px`;
    const lines = info.multiline ? info.text.split('\n') : [info.text];
    // From the bounds, which hold line spacing and vertical justification.
    const linePitch = (info.textBounds.height - lineHeight) / Math.max(1, lines.length - 1);
    for (const [index, line] of lines.entries()) {
      const tokens = COLOR_TOKENIZER.tokenize(line);
      if (info.horizontalJustify) stretchSpaces(pen, tokens, info.lineWidths[index]! * scale);
      const x = alignedOffset(info.horizontalAlignment, info.textBounds.width * scale - widthOf(pen, tokens));
      tints?.beginLine(index < lines.length - 1 ? margin + Math.round((index + 1) * linePitch * scale) : undefined);
      drawLine(pen, tokens, margin + x, margin + Math.round((baseLine + index * linePitch) * scale), tints);
    }
  }
}

const wordsOf = (token: Token) => (token instanceof ColorToken ? '' : token.text);
const widthOf = (pen: CanvasRenderingContext2D, tokens: readonly Token[]) =>
  tokens.reduce((width, token) => width + pen.measureText(wordsOf(token)).width, 0);

/** Stretches by the pen and not word by word, so that the page still orders the words of a line. */
function stretchSpaces(pen: CanvasRenderingContext2D, tokens: readonly Token[], width: number) {
  const spaces = tokens
    .map(wordsOf)
    .join('')
    .match(/[ \u00a0]/g)?.length;
  pen.wordSpacing = '0px';
  if (spaces) pen.wordSpacing = `${((width - widthOf(pen, tokens)) / spaces).toFixed(3)}px`;
}

function drawLine(
  pen: CanvasRenderingContext2D,
  tokens: readonly Token[],
  x: number,
  y: number,
  tints: TextureTints | undefined,
) {
  for (const token of tokens) {
    if (token instanceof ColorToken) {
      pen.fillStyle = ColorTools.toCss(unpremultiply(token.color));
      tints?.changeColor(x, token.color);
    } else {
      pen.fillText(token.text, x, y);
      x += pen.measureText(token.text).width;
    }
  }
}
