import { Type2Int } from '../Type2Int';

/** Hands out the slots of the 3-D models, which travel in a collection of their own. */
export class ModelsRegistrator3D {
  static readonly defaultModelsRegistrator = new ModelsRegistrator3D();

  private readonly types = new Type2Int();
  readonly viewModelIntType = this.types.registerType('ViewModel');
  readonly pointLightModelIntType = this.types.registerType('PointLightModel');
  readonly directionLightModelIntType = this.types.registerType('DirectionLightModel');
  readonly multiLightModelTypeInt = this.types.registerType('MultiLightModel');
  readonly modelsCount = this.types.lastFreeId;
}
