import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import { Texture2D } from '../../graphics/textures/Texture2D';
import { Reference } from '../../resources/DisposableExtension';
import type { PropertyMap } from '../PropertyMap';

/** The texture of a node: loaded by its name or handed in, and held until it is replaced. */
export class NamedTexture {
  private readonly reference = new Reference<Texture2D>();

  constructor(
    private readonly contentManager: IContentManager | undefined,
    private readonly apply: (texture: Texture2D | undefined) => void,
    private readonly onMissing?: () => void,
  ) {}

  static registerName(map: PropertyMap) {
    return map.registerMember('TextureName', (node: { textureName: string }) => node, 'textureName');
  }

  get value() {
    return this.reference.value;
  }

  set value(texture: Texture2D | undefined) {
    this.reference.value = texture;
    this.apply(this.reference.value);
  }

  load(name: string) {
    if (!this.contentManager || !name) return;
    const texture = this.contentManager.load(Texture2D, name);
    if (texture) this.value = texture;
    else this.onMissing?.();
  }

  loadAsync(context: LoadAsyncContext, name: string) {
    if (this.contentManager) {
      context.load(this.contentManager, Texture2D, name, (texture) => (this.value = texture), this.onMissing);
    }
  }

  dispose() {
    this.reference.dispose();
  }
}
