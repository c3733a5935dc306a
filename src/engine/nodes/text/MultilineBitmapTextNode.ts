import type { IContentManager } from '../../content/IContentManager';
import type { Game } from '../../scene/Game';
import { GlyphBlockProvider } from '../../text/GlyphBlockProvider';
import type { IMarkupCreator } from '../../text/markup';
import { LayeredTextBlockRenderer } from '../../text/renderers/TextBlockRenderer';
import type { Tokenizer } from '../../text/Tokenizer';
import type { PropertyMap } from '../PropertyMap';
import { FontTextNode } from './FontTextNode';
import { registerTextBlockProperties } from './TextRendererNode';

/** A text that wraps at the width of its bounding rectangle. */
export class MultilineBitmapTextNode extends FontTextNode<LayeredTextBlockRenderer> {
  constructor(game: Game, contentManager?: IContentManager, tokenizer?: Tokenizer, markup?: IMarkupCreator) {
    super(game, contentManager, LayeredTextBlockRenderer.create(new GlyphBlockProvider(tokenizer, markup)));
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(registerTextBlockProperties(map));
  }

  get textBlockRenderer() {
    return this.textRenderer;
  }
}
