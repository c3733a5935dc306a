import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { Texture2D } from '../../graphics/textures/Texture2D';
import type { Game } from '../../scene/Game';
import { StretchMode } from '../../text/stretch';
import type { PropertyMap } from '../PropertyMap';
import { NamedTexture } from './NamedTexture';
import { SpriteRendererNode } from './SpriteRendererNode';
import { NormalSpriteRenderer } from './spriteRenderers';
import { TextureSheet } from './TextureSheet';

/** Shows a whole texture, stretched over its bounding rectangle where it has one. */
export class TextureNode extends SpriteRendererNode<NormalSpriteRenderer> {
  textureName = '';
  private readonly source: NamedTexture;

  constructor(game: Game, contentManager?: IContentManager) {
    super(game, new NormalSpriteRenderer());
    this.spriteRenderer.stretchMode = StretchMode.Fill;
    this.source = new NamedTexture(
      contentManager,
      (texture) => this.show(texture),
      () => (this.isMissing = true),
    );
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(NamedTexture.registerName(map));
  }

  get texture() {
    return this.source.value;
  }

  set texture(texture: Texture2D | undefined) {
    this.source.value = texture;
  }

  protected override onLoadContent() {
    this.source.load(this.textureName);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    this.source.loadAsync(context, this.textureName);
  }

  protected override onDeinitialize() {
    this.texture = undefined;
  }

  protected override onDisposing(disposing: boolean) {
    this.source.dispose();
    super.onDisposing(disposing);
  }

  private show(texture: Texture2D | undefined) {
    this.spriteRenderer.spriteFrameSheet = texture && TextureSheet.create(texture);
    this.isMissing = false;
  }
}
