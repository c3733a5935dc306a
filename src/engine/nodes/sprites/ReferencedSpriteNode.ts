import type { Game } from '../../scene/Game';
import { SpriteRendererNode } from './SpriteRendererNode';
import { NormalSpriteRenderer } from './spriteRenderers';
import type { TextureSheet } from './TextureSheet';

/** Shows a sheet that it is handed, such as a downloaded picture, and holds it meanwhile. */
export class ReferencedSpriteNode extends SpriteRendererNode<NormalSpriteRenderer> {
  constructor(game: Game) {
    super(game, new NormalSpriteRenderer());
  }

  get normalSpriteRenderer() {
    return this.spriteRenderer;
  }

  get spriteFrameSheetReference() {
    return this.spriteRenderer.spriteFrameSheet;
  }

  set spriteFrameSheetReference(sheet: TextureSheet | undefined) {
    this.spriteRenderer.spriteFrameSheet = sheet;
    // A download that ends after the node must not be held for ever.
    if (this.isDisposed) this.spriteRenderer.spriteFrameSheet = undefined;
  }
}
