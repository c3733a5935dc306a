import type { IContentManager } from '../../content/IContentManager';
import type { TransformModel } from '../../graphics/models/TransformModel';
import type { RenderContext } from '../../graphics/RenderContext';
import type { Game } from '../../scene/Game';
import { AnyMesh, MeshData, SkinnedMeshData, TexturedMesh, TexturedSkinnedMesh } from '../effects/meshes/meshData';
import { registerMeshName } from '../effects/meshes/meshNodes';
import { MeshRenderer, SkinnedMeshRenderer } from '../effects/meshes/meshRenderers';
import { Skeleton } from '../effects/meshes/Skeleton';
import type { PropertyMap } from '../PropertyMap';
import { ContainerSceneObject } from './ContainerSceneObject';

/** Draws a mesh beneath its children. */
abstract class MeshRendererSceneObject<
  Renderer extends MeshRenderer | SkinnedMeshRenderer,
> extends ContainerSceneObject {
  meshName = '';

  constructor(
    game: Game,
    readonly renderer: Renderer,
    private readonly contentManager?: IContentManager,
  ) {
    super(game);
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(registerMeshName(map));
  }

  protected loadMesh(_manager: IContentManager) {}

  protected override onInitialize() {
    super.onInitialize();
    if (this.contentManager && this.meshName) this.loadMesh(this.contentManager);
  }

  protected override drawInOrder(context: RenderContext) {
    this.renderer.draw(context, this.transformModel);
    super.drawInOrder(context);
  }

  protected override onDisposing(disposing: boolean) {
    this.renderer.dispose();
    super.onDisposing(disposing);
  }
}

export class MeshSceneObject extends MeshRendererSceneObject<MeshRenderer> {
  constructor(game: Game, contentManager?: IContentManager) {
    super(game, new MeshRenderer(), contentManager);
  }

  protected override loadMesh(manager: IContentManager) {
    this.renderer.meshInterpolator.mesh = manager.load(MeshData, this.meshName);
  }
}

export class MeshSceneObject2 extends MeshSceneObject {
  protected override loadMesh(manager: IContentManager) {
    this.renderer.meshInterpolator.mesh = manager.load(AnyMesh, this.meshName)?.mesh;
  }
}

export class TexturedMeshSceneObject extends MeshSceneObject {
  protected readonly meshType = TexturedMesh;

  protected override loadMesh(manager: IContentManager) {
    const textured = manager.load(this.meshType, this.meshName);
    this.renderer.meshInterpolator.mesh = textured?.mesh;
    this.renderer.texture = textured?.texture;
  }
}

export class TexturedMeshSceneObject2 extends TexturedMeshSceneObject {
  protected override readonly meshType = AnyMesh;
}

export class BonesSceneObject extends MeshRendererSceneObject<SkinnedMeshRenderer> {
  private readonly skeleton = new Skeleton(this.renderer);

  get boneModels() {
    return this.skeleton.boneModels;
  }

  set boneModels(models: readonly TransformModel[]) {
    this.skeleton.boneModels = models;
  }

  /** Only now have all bones been updated, also those that stand later in the scene. */
  protected override drawInOrder(context: RenderContext) {
    this.skeleton.copyTransforms();
    super.drawInOrder(context);
  }
}

export class SkinnedMeshSceneObject extends BonesSceneObject {
  constructor(game: Game, contentManager?: IContentManager) {
    super(game, new SkinnedMeshRenderer(), contentManager);
  }

  protected override loadMesh(manager: IContentManager) {
    this.renderer.skinnedMeshInterpolator.skinnedMesh = manager.load(SkinnedMeshData, this.meshName);
  }
}

export class TexturedSkinnedMeshSceneObject extends SkinnedMeshSceneObject {
  protected override loadMesh(manager: IContentManager) {
    const textured = manager.load(TexturedSkinnedMesh, this.meshName);
    this.renderer.skinnedMeshInterpolator.skinnedMesh = textured?.skinnedMesh;
    this.renderer.texture = textured?.texture;
  }
}
