import type { IContentManager } from '../../content/IContentManager';
import type { Game } from '../../scene/Game';
import { StretchDirection, StretchMode } from '../../text/stretch';
import type { PropertyMap } from '../PropertyMap';
import { ContentSpriteNode } from './ContentSpriteNode';
import { NormalSpriteRenderer } from './spriteRenderers';

export class StretchSpriteNode extends ContentSpriteNode<NormalSpriteRenderer> {
  constructor(game: Game, contentManager?: IContentManager) {
    super(game, contentManager, new NormalSpriteRenderer());
  }

  static override registerProperties(map: PropertyMap) {
    const renderer = (node: StretchSpriteNode) => node.spriteRenderer;
    map
      .registerMember('StretchMode', renderer, 'stretchMode', StretchMode.None)
      .registerMember('StretchDirection', renderer, 'stretchDirection', StretchDirection.Both);
    return super.registerProperties(map);
  }
}
