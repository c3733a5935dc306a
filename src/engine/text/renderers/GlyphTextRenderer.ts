import type { RenderContext } from '../../graphics/RenderContext';
import { MAX_SUB_LAYERS_COUNTS, type RenderGlyphLine } from '../glyphs';
import { AbstractTextRenderer } from './AbstractTextRenderer';
import { RenderGlyphLineRenderer, SubLayers } from './RenderGlyphLineRenderer';

/** Draws a text glyph by glyph from the texture of its glyph map. */
export abstract class GlyphTextRenderer extends AbstractTextRenderer {
  /** How many of the font's extra layers are drawn. */
  visibleLayers = 0;
  private readonly glyphRenderer = new RenderGlyphLineRenderer();
  private layers: SubLayers | undefined;

  protected abstract get renderLines(): readonly RenderGlyphLine[];

  get subLayerPositions() {
    return (this.layers ??= new SubLayers()).positions;
  }

  get subLayerColors() {
    return (this.layers ??= new SubLayers()).colors;
  }

  protected drawText(context: RenderContext, color: number) {
    // Before the texture is asked for: making the quads may fill the sheet and replace it.
    const { renderLines, glyphRenderer } = this;
    glyphRenderer.texture = this.glyphMap?.texture;
    glyphRenderer.transform = this.placement.transform;
    glyphRenderer.clip = this.clipRect;
    const rows = Math.min(this.visibleLayers, this.glyphMap?.subLayersCount ?? 0, MAX_SUB_LAYERS_COUNTS);
    for (let row = rows - 1; row >= 0; row--) {
      for (const line of renderLines) {
        glyphRenderer.drawLayer(context, line, (this.layers ??= new SubLayers()), row, color);
      }
    }
    for (let index = 0; index < renderLines.length; index++) glyphRenderer.draw(context, renderLines[index]!, color);
  }
}
