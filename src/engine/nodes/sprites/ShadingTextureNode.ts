import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { Texture2D } from '../../graphics/textures/Texture2D';
import type { Game } from '../../scene/Game';
import { ShadingNode } from '../models/ModelNode';
import type { ComponentLifeMode } from '../nodeEnums';
import type { PropertyMap } from '../PropertyMap';
import { NamedTexture } from './NamedTexture';

/** A container with a texture that it does not show, but shades its children with. */
export abstract class ShadingTextureNode extends ShadingNode {
  textureName = '';
  private readonly source: NamedTexture;

  constructor(game: Game, contentManager?: IContentManager, lifeMode?: ComponentLifeMode) {
    super(game, lifeMode);
    this.source = new NamedTexture(contentManager, () => this.invalidate());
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
    super.onLoadContent();
    this.source.load(this.textureName);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    super.onLoadContentAsync(context);
    this.source.loadAsync(context, this.textureName);
  }

  protected override onDisposing(disposing: boolean) {
    this.source.dispose();
    super.onDisposing(disposing);
  }
}
