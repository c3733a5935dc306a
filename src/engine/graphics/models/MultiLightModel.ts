import { AbstractModel } from './AbstractModel';
import type { DirectionLightModel } from './DirectionLightModel';
import { ModelsRegistrator3D } from './ModelsRegistrator3D';
import type { PointLightModel } from './PointLightModel';

const MAX_LIGHTS = 8;

export class MultiLightModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator3D.defaultModelsRegistrator.multiLightModelTypeInt;

  readonly lightModels: PointLightModel[] = [];
  directionLightModel: DirectionLightModel | undefined;

  get intType() {
    return MultiLightModel.INT_TYPE;
  }

  get modelsCount() {
    return this.lightModels.length;
  }

  addPointLight(light: PointLightModel) {
    if (this.modelsCount < MAX_LIGHTS) this.lightModels.push(light);
  }

  addDirectionLight(light: DirectionLightModel) {
    this.directionLightModel = light;
  }
}
