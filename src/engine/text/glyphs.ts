import { ValueRecord } from '#core/records/ValueRecord';
import { RectangleF } from '../graphics/math/RectangleF';
import { Vector2D } from '../graphics/math/Vector2D';
import type { Texture2D } from '../graphics/textures/Texture2D';
import type { GlyphRecord, SubGlyphRecord } from './BitmapFontResource';

export const MAX_SUB_LAYERS_COUNTS = 4;
/** The packed colour that leaves the node's own as it is. */
export const UNTINTED = -1;

/** A rectangle of a font's texture: an extra layer of a glyph, such as its outline, or the glyph's own picture. */
export class SubGlyph implements SubGlyphRecord {
  readonly sourceX: number;
  readonly sourceY: number;
  readonly sourceWidth: number;
  readonly sourceHeight: number;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly u1: number;
  readonly v1: number;
  readonly u2: number;
  readonly v2: number;

  constructor(record: Partial<SubGlyphRecord> = {}, inverseWidth = 0, inverseHeight = 0) {
    this.sourceX = record.sourceX ?? 0;
    this.sourceY = record.sourceY ?? 0;
    this.sourceWidth = record.sourceWidth ?? 0;
    this.sourceHeight = record.sourceHeight ?? 0;
    this.offsetX = record.offsetX ?? 0;
    this.offsetY = record.offsetY ?? 0;
    this.u1 = this.sourceX * inverseWidth;
    this.v1 = this.sourceY * inverseHeight;
    this.u2 = (this.sourceX + this.sourceWidth) * inverseWidth;
    this.v2 = (this.sourceY + this.sourceHeight) * inverseHeight;
  }
}

export class Glyph extends SubGlyph {
  readonly id: number;
  readonly xAdvance: number;
  /** What it draws: one code unit, or several that belong together, such as a word of a joined script. */
  readonly text: string;

  constructor(
    record: Partial<GlyphRecord> & { id: number; text?: string },
    readonly lineHeight = 0,
    inverseWidth = 0,
    inverseHeight = 0,
  ) {
    super(record, inverseWidth, inverseHeight);
    this.id = record.id;
    this.xAdvance = record.xAdvance ?? 0;
    this.text = record.text ?? String.fromCodePoint(record.id);
  }
}

/** One row for each layer, one column for each glyph. */
export class GlyphMatrix<T> {
  readonly data: (T | undefined)[] = [];

  constructor(
    public rows = 0,
    public cols = 0,
  ) {}

  reset(rows: number, cols: number) {
    this.rows = rows;
    this.cols = cols;
    this.data.length = rows * cols;
  }

  /** Resets the matrix unless it has these rows and room for these columns. */
  reserve(rows: number, cols: number) {
    if (this.rows !== rows || this.cols < cols) this.reset(rows, cols);
  }

  get(row: number, col: number): T | undefined {
    return this.data[row * this.cols + col];
  }

  set(row: number, col: number, value: T | undefined) {
    this.data[row * this.cols + col] = value;
  }
}

export class FontMetrics extends ValueRecord {
  static readonly EMPTY: Readonly<FontMetrics> = /* @__PURE__ */ new FontMetrics();

  lineHeight = 0;
  baseLine = 0;
  ascender = 0;
  descender = 0;
  underLine = 0;
  lineThickness = 0;

  setLine(baseLine: number, lineHeight: number) {
    this.lineHeight = lineHeight;
    this.baseLine = baseLine;
    this.ascender = baseLine;
    this.descender = baseLine - lineHeight;
    this.lineThickness = 1;
  }
}

/** Glyphs in reading order. The arrays are reused and may be longer than `count`. */
export abstract class GlyphRun extends ValueRecord {
  glyphs: Glyph[] = [];
  subGlyphs = new GlyphMatrix<SubGlyph>();
  advance: number[] = [];
  count = 0;
  bounds = new RectangleF();
}

/** A token of a text, in one colour. */
export class GlyphLine extends GlyphRun {
  color = UNTINTED;

  static createEmptyGlyphLine() {
    return new GlyphLine();
  }
}

/** A line of a text. */
export class ColoredGlyphLine extends GlyphRun {
  /** One for each glyph; none when the line has no colour tags. */
  colors?: number[] = undefined;

  static createDefault() {
    return new ColoredGlyphLine();
  }
}

export class GlyphBlock extends ValueRecord {
  glyphsLines: ColoredGlyphLine[] = [];
  bounds = new RectangleF();
  /** What is added between two lines so that the block fills its box. */
  verticalJustify = 0;
}

export class RenderGlyph extends ValueRecord {
  x1 = 0;
  y1 = 0;
  x2 = 0;
  y2 = 0;
  u1 = 0;
  v1 = 0;
  u2 = 0;
  v2 = 0;
}

export class RenderGlyphLine extends ValueRecord {
  renderGlyphs: RenderGlyph[] = [];
  renderSubGlyphs = new GlyphMatrix<RenderGlyph>();
  count = 0;
  colors?: number[] = undefined;
  /** Where the line begins in its block; its quads already hold this. */
  offsetX = 0;
}

export class RenderGlyphBlock extends ValueRecord {
  renderGlyphLines: RenderGlyphLine[] = [];
  texture?: Texture2D = undefined;
  metrics = new FontMetrics();
  offsetY = 0;
  bounds = new RectangleF();
  scale = new Vector2D(1, 1);
}

export enum TtfMode {
  Normal,
  Stroke,
}

export enum StrokeType {
  /** The line around the glyph alone. */
  OutLine,
  /** The glyph, grown by the line. */
  Outside,
}

export class TtfRenderParameters extends ValueRecord {
  mode = TtfMode.Normal;
  strokeType = StrokeType.OutLine;
  strokeRadius = 0;
}
