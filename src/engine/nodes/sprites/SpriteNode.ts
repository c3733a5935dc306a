import type { IContentManager } from '../../content/IContentManager';
import type { Game } from '../../scene/Game';
import type { PropertyMap } from '../PropertyMap';
import { ContentSpriteNode } from './ContentSpriteNode';
import { NinePatchSpriteRenderer } from './spriteRenderers';

/** A picture that fills its bounding rectangle, as a nine-patch where its frame is one. */
export class SpriteNode extends ContentSpriteNode<NinePatchSpriteRenderer> {
  constructor(game: Game, contentManager?: IContentManager) {
    super(game, contentManager, new NinePatchSpriteRenderer());
  }

  static override registerProperties(map: PropertyMap) {
    map.registerMember('BorderScale', (node: SpriteNode) => node.spriteRenderer, 'borderScale', 1);
    return super.registerProperties(map);
  }

  get ninePatchRenderer() {
    return this.spriteRenderer;
  }
}
