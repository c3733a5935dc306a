import { Signal } from '#core/signals/Signal';
import { TtfRenderParameters } from './glyphs';
import { DEFAULT_FONT_SIZE } from './pageFontName';

/** Size and style in which a glyph map draws a font of outlines. */
export class TtfGlyphMapContext {
  readonly sizeChanged = new Signal();
  readonly parametersChanged = new Signal();
  private readonly renderParameters = new TtfRenderParameters();

  constructor(
    private fontSize = DEFAULT_FONT_SIZE,
    private isBold = false,
  ) {}

  get size() {
    return this.fontSize;
  }

  set size(size: number) {
    if (size === this.fontSize || !(size > 0)) return;
    this.fontSize = size;
    this.sizeChanged.emit();
  }

  get bold() {
    return this.isBold;
  }

  set bold(isBold: boolean) {
    if (isBold === this.isBold) return;
    this.isBold = isBold;
    this.parametersChanged.emit();
  }

  get parameters(): TtfRenderParameters {
    return this.renderParameters.clone();
  }

  set parameters(parameters: TtfRenderParameters) {
    if (parameters.equalsUntyped(this.renderParameters)) return;
    this.renderParameters.copyFrom(parameters);
    this.parametersChanged.emit();
  }
}
