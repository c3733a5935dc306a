import type { IContentManager } from '../../content/IContentManager';
import { Reference } from '../../resources/DisposableExtension';
import type { TtfGlyphMap } from '../TtfGlyphMap';
import { TtfGlyphMapContext } from '../TtfGlyphMapContext';
import { TtfGlyphMapSource } from '../TtfGlyphMapSource';

/** The font that a dynamic text names, with size and weight, and the glyph map made of them. */
export class TtfGlyphMapComponent {
  fontName = '';
  private readonly wanted = new TtfGlyphMapContext();
  private readonly glyphMap = new Reference<TtfGlyphMap>();

  constructor(private readonly contentManager: IContentManager | undefined) {}

  get ttfGlyphMap() {
    return this.glyphMap.value;
  }

  get context(): TtfGlyphMapContext {
    return this.ttfGlyphMap?.context ?? this.wanted;
  }

  get fontSize() {
    return this.context.size;
  }

  set fontSize(size: number) {
    this.context.size = size;
  }

  get bold() {
    return this.context.bold;
  }

  set bold(bold: boolean) {
    this.context.bold = bold;
  }

  initialize() {
    this.use(this.contentManager?.load(TtfGlyphMapSource, this.fontName)?.getGlyphMap(true));
  }

  deinitialize() {
    this.use(undefined);
  }

  private use(glyphMap: TtfGlyphMap | undefined) {
    const { size, bold, parameters } = this.context;
    this.glyphMap.value = glyphMap;
    Object.assign(this.context, { size, bold, parameters });
  }
}
