import type { IContentManager } from '../../../content/IContentManager';
import type { LoadAsyncContext } from '../../../content/LoadAsyncContext';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import type { RenderContext } from '../../../graphics/RenderContext';
import type { Game } from '../../../scene/Game';
import { AbstractNode } from '../../AbstractNode';
import { ContainerNode } from '../../ContainerNode';
import type { PropertyMap } from '../../PropertyMap';
import { NamedTexture } from '../../sprites/NamedTexture';
import { AnyMesh, MeshData, SkinnedMeshData } from './meshData';
import { MeshRenderer, SkinnedMeshRenderer } from './meshRenderers';
import { Skeleton } from './Skeleton';

export const registerMeshName = (map: PropertyMap) =>
  map.registerMember('MeshName', (node: { meshName: string }) => node, 'meshName');

/** Draws the mesh that `meshName` names, with the texture that `textureName` names. */
export class MeshNode extends AbstractNode {
  meshName = '';
  textureName = '';
  readonly renderer = new MeshRenderer();
  private readonly texture: NamedTexture;

  constructor(
    game: Game,
    protected readonly contentManager?: IContentManager,
  ) {
    super(game);
    this.texture = new NamedTexture(contentManager, (texture) => (this.renderer.texture = texture));
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(NamedTexture.registerName(registerMeshName(map)));
  }

  override draw(context: RenderContext) {
    this.renderer.draw(context, this.transformModel);
  }

  protected loadMesh() {
    return this.contentManager?.load(MeshData, this.meshName);
  }

  protected override onLoadContent() {
    this.show(this.loadMesh());
    this.texture.load(this.textureName);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    if (this.contentManager) context.load(this.contentManager, MeshData, this.meshName, (mesh) => this.show(mesh));
    this.texture.loadAsync(context, this.textureName);
  }

  protected override onDisposing(disposing: boolean) {
    this.texture.dispose();
    this.renderer.dispose();
    super.onDisposing(disposing);
  }

  private show(mesh: MeshData | undefined) {
    if (mesh) this.renderer.meshInterpolator.mesh = mesh;
  }
}

export class MeshNode2 extends MeshNode {
  protected override loadMesh() {
    return this.contentManager?.load(AnyMesh, this.meshName)?.mesh;
  }
}

/** Draws a skinned mesh as its bones stand, beneath its children. The bones may stand anywhere in the scene. */
export class BonesNode extends ContainerNode {
  private readonly skeleton: Skeleton;

  constructor(
    game: Game,
    readonly renderer = new SkinnedMeshRenderer(),
  ) {
    super(game);
    this.skeleton = new Skeleton(renderer);
  }

  get boneModels() {
    return this.skeleton.boneModels;
  }

  set boneModels(models: readonly TransformModel[]) {
    this.skeleton.boneModels = models;
  }

  override draw(context: RenderContext) {
    this.skeleton.copyTransforms();
    this.renderer.draw(context, this.transformModel);
    super.draw(context);
  }

  protected override onDisposing(disposing: boolean) {
    this.renderer.dispose();
    super.onDisposing(disposing);
  }
}

export class SkinnedMeshNode extends BonesNode {
  meshName = '';
  textureName = '';
  private readonly texture: NamedTexture;

  constructor(
    game: Game,
    private readonly contentManager?: IContentManager,
  ) {
    super(game);
    this.texture = new NamedTexture(contentManager, (texture) => (this.renderer.texture = texture));
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(NamedTexture.registerName(registerMeshName(map)));
  }

  protected override onLoadContent() {
    super.onLoadContent();
    this.show(this.contentManager?.load(SkinnedMeshData, this.meshName));
    this.texture.load(this.textureName);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    super.onLoadContentAsync(context);
    if (this.contentManager) {
      context.load(this.contentManager, SkinnedMeshData, this.meshName, (mesh) => this.show(mesh));
    }
    this.texture.loadAsync(context, this.textureName);
  }

  protected override onDisposing(disposing: boolean) {
    this.texture.dispose();
    super.onDisposing(disposing);
  }

  private show(mesh: SkinnedMeshData | undefined) {
    if (mesh) this.renderer.skinnedMeshInterpolator.skinnedMesh = mesh;
  }
}
