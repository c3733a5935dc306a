import { Type2Int } from '../Type2Int';
import type { ModelCollection } from './AbstractModel';

/** Hands out the slots of the 2-D models. Kinds go by name here, since their classes ask this file for their slot. */
export class ModelsRegistrator {
  static readonly defaultModelsRegistrator = new ModelsRegistrator();

  private readonly types = new Type2Int();
  readonly transformModelTypeInt = this.types.registerType('TransformModel');
  readonly worldColorModelTypeInt = this.types.registerType('WorldColorModel');
  readonly colorCorrectionModelTypeInt = this.types.registerType('ColorCorrectionModel');
  readonly vertexColorModelTypeInt = this.types.registerType('VertexColorModel');
  readonly maskModelTypeInt = this.types.registerType('MaskModel');
  readonly multiMaskModelTypeInt = this.types.registerType('MultiMaskModel');
  readonly rasterizerModelTypeInt = this.types.registerType('RasterizerModel');
  readonly multiRasterizerModelTypeInt = this.types.registerType('MultiRasterizerModel');
  readonly timeScaleModelTypeInt = this.types.registerType('TimeScaleModel');
  readonly soundModelTypeInt = this.types.registerType('SoundModel');
  readonly modelsCount = this.types.lastFreeId;

  createCollection(): ModelCollection {
    return Array.from({ length: this.modelsCount }, () => undefined);
  }
}
