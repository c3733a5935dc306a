import { TextureFunction } from '../enums';
import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator } from './ModelsRegistrator';

export class VertexColorModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.vertexColorModelTypeInt;

  textureFunction = TextureFunction.Modulate;

  get intType() {
    return VertexColorModel.INT_TYPE;
  }
}
