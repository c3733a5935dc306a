import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { Game } from '../../scene/Game';
import { AbstractGlyphMap } from '../../text/AbstractGlyphMap';
import { PageFonts } from '../../text/PageFonts';
import type { AbstractTextRenderer } from '../../text/renderers/AbstractTextRenderer';
import type { PropertyMap } from '../PropertyMap';
import { TextRendererNode } from './TextRendererNode';

/** A text in the glyph map that `fontName` names. Without a content manager that is the page's font. */
export class FontTextNode<R extends AbstractTextRenderer = AbstractTextRenderer> extends TextRendererNode<R> {
  fontName = '';

  constructor(
    game: Game,
    private readonly contentManager: IContentManager | undefined,
    renderer: R,
  ) {
    super(game, renderer);
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(map.registerMember('FontName', (node: FontTextNode) => node, 'fontName'));
  }

  protected override onLoadContent() {
    super.onLoadContent();
    loadFont(this.game, this.contentManager, this.fontName, this.textRenderer);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    super.onLoadContentAsync(context);
    if (!this.contentManager) {
      loadFont(this.game, undefined, this.fontName, this.textRenderer);
    } else {
      context.load(this.contentManager, AbstractGlyphMap, this.fontName, (font) => (this.textRenderer.glyphMap = font));
    }
  }

  protected override onDeinitialize() {
    super.onDeinitialize();
    this.textRenderer.glyphMap = undefined;
  }
}

export function loadFont(
  game: Game,
  manager: IContentManager | undefined,
  name: string,
  renderer: AbstractTextRenderer,
) {
  if (!name) return;
  renderer.glyphMap = manager
    ? manager.load(AbstractGlyphMap, name)
    : PageFonts.of(game.platform.graphicsDevice).getGlyphMap(name);
}
