import { TextureFunction } from '../../graphics/enums';
import type { ModelCollection } from '../../graphics/models/AbstractModel';
import { VertexColorModel } from '../../graphics/models/VertexColorModel';
import type { PropertyMap } from '../PropertyMap';
import { ShadingNode } from './ModelNode';

/** Says whether the colours of the nodes below it multiply their pictures or are added to them. */
export class VertexColorNode extends ShadingNode {
  readonly vertexColorModel = new VertexColorModel();

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(registerTextureFunction(map));
  }

  protected addModels(models: ModelCollection) {
    models[VertexColorModel.INT_TYPE] = this.vertexColorModel;
    this.chooseEffect(models);
  }
}

export function registerTextureFunction(map: PropertyMap) {
  const model = (node: { vertexColorModel: VertexColorModel }) => node.vertexColorModel;
  return map.registerMember('TextureFunction', model, 'textureFunction', TextureFunction.Modulate);
}
