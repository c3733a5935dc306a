import { ColorTools } from '../../graphics/math/ColorTools';
import { createTextCanvas, PAGE_FONT_FAMILY, setFont } from '../GlyphPainter';
import { unpremultiply } from '../renderers/RenderGlyphLineRenderer';
import { alignedOffset } from '../stretch';
import { COLOR_TOKENIZER, ColorToken } from '../Tokenizer';
import { fontFamilyOf } from '../TtfGlyphMap';
import { BaseDynamicTextDrawer } from './BaseDynamicTextDrawer';
import type { DynamicTextInfo } from './DynamicTextInfo';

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
    const margin = Math.ceil(MARGIN * glyphMapComponent.fontSize * scale);
    const texture = this.pool.take(textBounds.width * scale + 2 * margin, textBounds.height * scale + 2 * margin);
    pen.canvas.width = texture.width;
    pen.canvas.height = texture.height;
    pen.translate(margin, margin);
    this.drawLines(pen, info, scale);
    this.pool.device.immediateContext.setData(texture, pen.canvas, 0);
    info.offset.set(-margin / scale, -margin / scale);
    info.formatBounds.set(texture.width / scale, texture.height / scale);
    return texture;
  }

  private drawLines(pen: CanvasRenderingContext2D, info: DynamicTextInfo, scale: number) {
    const { fontSize, ttfGlyphMap } = info.glyphMapComponent;
    const { baseLine = fontSize, lineHeight = fontSize } = ttfGlyphMap?.metrics ?? {};
    setFont(pen, fontFamilyOf(this.stream) ?? PAGE_FONT_FAMILY, fontSize * scale, info.bold);
    pen.fillStyle = 'white';
    pen.fontKerning = info.useKerning ? 'normal' : 'none';
    pen.letterSpacing = `${info.letterSpacing * scale}px`;
    const lines = info.multiline ? info.text.split('\n') : [info.text];
    // From the bounds, which hold line spacing and vertical justification.
    const linePitch = (info.textBounds.height - lineHeight) / Math.max(1, lines.length - 1);
    lines.forEach((line, index) =>
      this.drawLine(pen, info, line, scale, Math.round((baseLine + index * linePitch) * scale)),
    );
  }
  private drawLine(pen: CanvasRenderingContext2D, info: DynamicTextInfo, line: string, scale: number, y: number) {
    const tokens = COLOR_TOKENIZER.tokenize(line);
    const widths = tokens.map((token) => (token instanceof ColorToken ? 0 : pen.measureText(token.text).width));
    let x = alignedOffset(
      info.horizontalAlignment,
      widths.reduce((spare, width) => spare - width, info.textBounds.width * scale),
    );
    tokens.forEach((token, index) => {
      if (token instanceof ColorToken) pen.fillStyle = ColorTools.toCss(unpremultiply(token.color));
      else pen.fillText(token.text, x, y);
      x += widths[index]!;
    });
  }
}
