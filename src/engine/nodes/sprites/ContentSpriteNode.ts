import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { Game } from '../../scene/Game';
import type { PropertyMap } from '../PropertyMap';
import { SpriteRendererNode } from './SpriteRendererNode';
import type { AbstractSpriteRenderer } from './spriteRenderers';
import { TextureSheet } from './TextureSheet';

/** Shows the sheet that `spriteName` names. */
export class ContentSpriteNode<
  R extends AbstractSpriteRenderer = AbstractSpriteRenderer,
> extends SpriteRendererNode<R> {
  spriteName = '';

  constructor(
    game: Game,
    private readonly contentManager: IContentManager | undefined,
    renderer: R,
  ) {
    super(game, renderer);
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(map.registerMember('SpriteName', (node: ContentSpriteNode) => node, 'spriteName'));
  }

  protected override onLoadContent() {
    super.onLoadContent();
    if (this.contentManager && this.spriteName) this.show(this.contentManager.load(TextureSheet, this.spriteName));
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    super.onLoadContentAsync(context);
    const show = (sheet?: TextureSheet) => this.show(sheet);
    if (this.contentManager) context.load(this.contentManager, TextureSheet, this.spriteName, show, show);
  }

  private show(sheet: TextureSheet | undefined) {
    this.isMissing = !sheet;
    if (sheet && !this.isDisposed) this.spriteRenderer.spriteFrameSheet = sheet;
  }
}
