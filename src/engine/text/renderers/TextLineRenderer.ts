import { GlyphLineProvider } from '../GlyphLineProvider';
import { MAX_SUB_LAYERS_COUNTS, type RenderGlyphLine } from '../glyphs';
import { RenderGlyphLineProvider } from '../renderGlyphProviders';
import { GlyphTextRenderer } from './GlyphTextRenderer';

export class TextLineRenderer extends GlyphTextRenderer {
  private readonly renderProvider: RenderGlyphLineProvider;
  private readonly oneLine: RenderGlyphLine[] = [];

  constructor(readonly glyphLineProvider = new GlyphLineProvider()) {
    super([glyphLineProvider]);
    this.renderProvider = new RenderGlyphLineProvider(glyphLineProvider);
  }

  get lines() {
    return [this.glyphLineProvider.getGlyphLine()];
  }

  protected get glyphBounds() {
    return this.glyphLineProvider.getGlyphLine().bounds;
  }

  protected get renderLines() {
    this.oneLine[0] = this.renderProvider.getRenderGlyphLine();
    return this.oneLine;
  }

  protected onResolutionChanged() {
    this.renderProvider.pixelsPerUnit = this.placement.pixelsPerUnit;
  }
}

export class LayeredTextLineRenderer extends TextLineRenderer {
  override visibleLayers = MAX_SUB_LAYERS_COUNTS;
}
