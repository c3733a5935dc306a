import type { IContentManager } from '../../content/IContentManager';
import type { Game } from '../../scene/Game';
import { LayeredTextLineRenderer } from '../../text/renderers/TextLineRenderer';
import { FontTextNode } from './FontTextNode';

/** One line of text. */
export class BitmapTextNode extends FontTextNode<LayeredTextLineRenderer> {
  constructor(game: Game, contentManager?: IContentManager) {
    super(game, contentManager, new LayeredTextLineRenderer());
  }
}
