import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { Game } from '../../scene/Game';
import { DynamicTextRenderer } from '../../text/dynamic/DynamicTextRenderer';
import { TtfGlyphMapComponent } from '../../text/dynamic/TtfGlyphMapComponent';
import { GlyphBlockProvider } from '../../text/GlyphBlockProvider';
import { PAGE_FONT_FAMILY } from '../../text/GlyphPainter';
import type { IMarkupCreator } from '../../text/markup';
import { DEFAULT_FONT_SIZE } from '../../text/pageFontName';
import type { Tokenizer } from '../../text/Tokenizer';
import { TtfGlyphMapSource } from '../../text/TtfGlyphMapSource';
import type { PropertyMap } from '../PropertyMap';
import { registerTextBlockProperties, TextRendererNode } from './TextRendererNode';

/** A text that the page draws as a whole: right in any script, at the price of a texture and a draw call of its own. */
export class DynamicTextNode extends TextRendererNode<DynamicTextRenderer> {
  readonly glyphMapComponent: TtfGlyphMapComponent;

  constructor(
    game: Game,
    private readonly contentManager?: IContentManager,
    tokenizer?: Tokenizer,
    markup?: IMarkupCreator,
  ) {
    const component = new TtfGlyphMapComponent(contentManager);
    super(game, new DynamicTextRenderer(component, new GlyphBlockProvider(tokenizer, markup)));
    this.glyphMapComponent = component;
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(registerTextBlockProperties(registerTtfProperties(map)));
  }

  get dynamicTextRenderer() {
    return this.textRenderer;
  }

  protected override onLoadContent() {
    super.onLoadContent();
    this.textRenderer.loadFont(this.contentManager);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    super.onLoadContentAsync(context);
    const { contentManager } = this;
    if (!contentManager) return;
    context.load(contentManager, TtfGlyphMapSource, this.glyphMapComponent.fontName, () => {
      if (this.isContentLoaded && !this.isDisposed) this.textRenderer.loadFont(contentManager);
    });
  }

  protected override onDeinitialize() {
    super.onDeinitialize();
    this.textRenderer.unloadFont();
  }
}

/** In the page's own font, unless the scene names another. */
export class MultilineDynamicTextNode extends DynamicTextNode {
  constructor(...values: ConstructorParameters<typeof DynamicTextNode>) {
    super(...values);
    this.textRenderer.multiline = true;
    this.glyphMapComponent.fontName = PAGE_FONT_FAMILY;
  }
}

export function registerTtfProperties(map: PropertyMap) {
  const font = (node: { glyphMapComponent: TtfGlyphMapComponent }) => node.glyphMapComponent;
  return map
    .registerMember('FontName', font, 'fontName')
    .registerMember('FontSize', font, 'fontSize', DEFAULT_FONT_SIZE)
    .registerMember('Bold', font, 'bold', false);
}
