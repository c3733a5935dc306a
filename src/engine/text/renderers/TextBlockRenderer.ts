import { GlyphBlockProvider } from '../GlyphBlockProvider';
import { MAX_SUB_LAYERS_COUNTS } from '../glyphs';
import { RenderGlyphBlockProvider } from '../renderGlyphProviders';
import { GlyphTextRenderer } from './GlyphTextRenderer';

/** A text of several lines, wrapped at the width of its box. */
export class TextBlockRenderer extends GlyphTextRenderer {
  private readonly renderProvider: RenderGlyphBlockProvider;

  constructor(readonly glyphBlockProvider = new GlyphBlockProvider()) {
    super([glyphBlockProvider]);
    this.renderProvider = new RenderGlyphBlockProvider(glyphBlockProvider);
  }

  static create<T extends TextBlockRenderer>(
    this: new (provider?: GlyphBlockProvider) => T,
    provider?: GlyphBlockProvider,
  ): T {
    return new this(provider);
  }

  get lines() {
    return this.glyphBlockProvider.getGlyphBlock().glyphsLines;
  }

  protected get glyphBounds() {
    return this.glyphBlockProvider.getGlyphBlock().bounds;
  }

  protected override get fitScale() {
    return this.glyphBlockProvider.fitScale;
  }

  protected get renderLines() {
    return this.renderProvider.getRenderGlyphBlock(this.horizontalAlignment).renderGlyphLines;
  }

  protected onResolutionChanged() {
    this.renderProvider.pixelsPerUnit = this.placement.pixelsPerUnit;
  }

  protected override onSizeChanged() {
    this.glyphBlockProvider.setBox(this.size);
  }
}

export class LayeredTextBlockRenderer extends TextBlockRenderer {
  override visibleLayers = MAX_SUB_LAYERS_COUNTS;
}
