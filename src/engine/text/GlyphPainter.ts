import { StrokeType, TtfMode } from './glyphs';
import type { TextContext } from './TextContext';

export const PAGE_FONT_FAMILY = 'sans-serif';
/** Widths are measured large, where the page does not round them to its pixels. */
const MEASURING_SIZE = 200;
const LARGEST_PICTURE = 2048;

export interface GlyphImage {
  readonly width: number;
  readonly height: number;
  /** From the pen on the base line to the upper left corner. */
  readonly offsetX: number;
  readonly offsetY: number;
  /** Red, green, blue and alpha, not premultiplied. */
  readonly pixels: Uint8ClampedArray;
}

/** Nothing where there is no page, as in tests. The canvas stays in main memory, since all it draws is read back. */
export function createTextCanvas(): CanvasRenderingContext2D | undefined {
  const canvas = (globalThis.document as Document | undefined)?.createElement?.('canvas');
  return canvas?.getContext?.('2d', { willReadFrequently: true }) ?? undefined;
}

export function setFont(pen: CanvasRenderingContext2D, family: string, size: number, bold: boolean) {
  const families = family === PAGE_FONT_FAMILY ? family : `${JSON.stringify(family)}, ${PAGE_FONT_FAMILY}`;
  // Lets the page place glyphs between its pixels, and keeps their shapes true to the measured widths.
  pen.textRendering = 'geometricPrecision';
  pen.font = `${bold ? 'bold ' : ''}${size}px ${families}`;
}

/** Measures and draws the glyphs of one font with a canvas of the page. */
export class GlyphPainter {
  private readonly pen = createTextCanvas();

  constructor(
    readonly family: string,
    private readonly context: TextContext,
  ) {}

  /** The width of a text in font sizes. */
  measure(text: string): number {
    if (!this.pen) return estimateWidth(text);
    setFont(this.pen, this.family, MEASURING_SIZE, this.context.bold);
    return this.pen.measureText(text).width / MEASURING_SIZE;
  }

  /** Draws in white with a clear border, moved to the right by `shift`, a fraction of a pixel. Nothing for blanks. */
  paint(text: string, pixelSize: number, shift: number): GlyphImage | undefined {
    const { pen } = this;
    if (!pen) return undefined;
    const { mode, strokeType, strokeRadius } = this.context.parameters;
    const stroke = mode === TtfMode.Stroke ? (strokeRadius * pixelSize) / this.context.size : 0;
    setFont(pen, this.family, pixelSize, this.context.bold);
    const ink = pen.measureText(text);
    if (ink.actualBoundingBoxLeft + ink.actualBoundingBoxRight <= 0) return undefined;
    const reach = (extent: number) => Math.ceil(extent + stroke) + 2;
    const [left, top] = [reach(ink.actualBoundingBoxLeft), reach(ink.actualBoundingBoxAscent)];
    const width = Math.min(left + reach(ink.actualBoundingBoxRight + shift), LARGEST_PICTURE);
    const height = Math.min(top + reach(ink.actualBoundingBoxDescent), LARGEST_PICTURE);

    if (width > pen.canvas.width) pen.canvas.width = width;
    if (height > pen.canvas.height) pen.canvas.height = height;
    pen.clearRect(0, 0, width, height);
    setFont(pen, this.family, pixelSize, this.context.bold); // a canvas forgets it when it is resized
    Object.assign(pen, { fillStyle: 'white', strokeStyle: 'white', lineJoin: 'round', lineWidth: 2 * stroke });
    if (stroke > 0) pen.strokeText(text, left + shift, top);
    if (stroke <= 0 || strokeType !== StrokeType.OutLine) pen.fillText(text, left + shift, top);
    return { width, height, offsetX: -left, offsetY: -top, pixels: pen.getImageData(0, 0, width, height).data };
  }
}

/** Near enough to a sans-serif font for lines to wrap and shrink as they would on a page. */
function estimateWidth(text: string) {
  let width = 0;
  for (const character of text.replace(/\p{M}/gu, '')) {
    width += character >= '\u2e80' ? 1 : " .,:;!'|ijl".includes(character) ? 0.3 : 0.6;
  }
  return width;
}
