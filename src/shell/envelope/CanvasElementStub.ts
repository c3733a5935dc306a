import { log } from './log';
import { ResourceType, shell } from './shell';

const largestSide = 2048;
const defaultFontSize = 10;

/** Draws nothing but text, and only in white. The pixels stay with the shell, which uploads them to textures. */
export class Canvas2dContext {
  width = 0;
  height = 0;
  scaleX = 0;
  scaleY = 0;
  isSizeChanged = false;
  /** The font file that the shell draws with; of `font` it gets only the size. */
  fontUrl = '';
  parsedFont = parseFont(undefined);
  // Stored, but never sent to the shell.
  fillStyle: unknown;
  strokeStyle: unknown;
  textBaseline: unknown;
  lineWidth: unknown;
  lineCap: unknown;
  lineJoin: unknown;
  private fontText: unknown;

  constructor(
    readonly canvas: CanvasElementStub,
    readonly id: number,
  ) {}

  get font() {
    return this.fontText;
  }

  set font(text: unknown) {
    this.fontText = text;
    this.parsedFont = parseFont(text);
  }

  scale(x: number, y: number) {
    this.scaleX = x;
    this.scaleY = y;
  }

  fillText(text: string, x: number, y: number) {
    this.prepare();
    return shell.__canvasFillText(this.id, text, this.fontUrl, this.parsedFont.size, this.scaleX, this.scaleY, x, y);
  }

  strokeText(text: string, x: number, y: number) {
    this.prepare();
    return shell.__canvasStrokeText(this.id, text, this.fontUrl, this.parsedFont.size, this.scaleX, this.scaleY, x, y);
  }

  measureText(text: string) {
    return shell.__canvasMeasureText(text, this.fontUrl, this.parsedFont.size);
  }

  private prepare() {
    if (!this.isSizeChanged) return;
    this.scale(1, 1);
    this.isSizeChanged = false;
    shell.__canvasReset(this.id, this.width, this.height);
  }
}

/** "bold 24px Arial": the style word must be there. */
function parseFont(text: unknown) {
  const [style, sizeText = '', name] = typeof text === 'string' ? text.split(' ') : [];
  const size = Number.parseInt(sizeText, 10);
  return { style, size: Number.isNaN(size) ? defaultFontSize : size, name };
}

export class CanvasElementStub {
  private static count = 0;

  readonly id = ++CanvasElementStub.count;
  readonly type = ResourceType.Canvas;
  private readonly context: Canvas2dContext = new Canvas2dContext(this, this.id);

  constructor() {
    log(`Canvas ${this.id} created`);
  }

  get width() {
    return this.context.width;
  }

  set width(width) {
    this.context.width = Math.min(width, largestSide);
    this.context.isSizeChanged = true;
  }

  get height() {
    return this.context.height;
  }

  set height(height) {
    this.context.height = Math.min(height, largestSide);
    this.context.isSizeChanged = true;
  }

  getContext() {
    return this.context;
  }
}
