import type { IContentManager } from '../../content/IContentManager';
import { Vector2D } from '../../graphics/math/Vector2D';
import type { Game } from '../../scene/Game';
import type { PropertyMap } from '../PropertyMap';
import { ContentSpriteNode } from './ContentSpriteNode';
import { OffsetSpriteRenderer } from './spriteRenderers';

export class OffsetSpriteNode extends ContentSpriteNode<OffsetSpriteRenderer> {
  constructor(game: Game, contentManager?: IContentManager) {
    super(game, contentManager, new OffsetSpriteRenderer());
  }

  static override registerProperties(map: PropertyMap) {
    map.registerMember('Offset', (node: OffsetSpriteNode) => node.spriteRenderer, 'offset', new Vector2D());
    return super.registerProperties(map);
  }
}
