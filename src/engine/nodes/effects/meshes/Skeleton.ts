import { Transform2D } from '../../../graphics/math/Transform2D';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import type { SkinnedMeshRenderer } from './meshRenderers';

/** The bones that drive a skinned mesh. */
export class Skeleton {
  private models: readonly TransformModel[] = [];

  constructor(private readonly renderer: SkinnedMeshRenderer) {}

  get boneModels() {
    return this.models;
  }

  set boneModels(models: readonly TransformModel[]) {
    this.models = models;
    this.renderer.boneTransforms = models.map(() => new Transform2D());
  }

  /** Hands the renderer where the bones stand now. */
  copyTransforms() {
    const { boneTransforms } = this.renderer;
    for (let bone = 0; bone < this.models.length; bone++) {
      boneTransforms[bone]!.copyFrom(this.models[bone]!.worldTransform);
    }
  }
}
