import type { ModelCollection } from '../../graphics/models/AbstractModel';
import { TransformModel } from '../../graphics/models/TransformModel';
import { ModelNode } from './ModelNode';

/** The frame of reference for the particles below it. */
export class ReferenceTransformNode extends ModelNode {
  protected addModels(models: ModelCollection) {
    models[TransformModel.INT_TYPE] = this.transformModel;
  }
}
