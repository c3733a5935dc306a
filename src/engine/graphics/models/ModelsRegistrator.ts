import { Type2Int } from '../Type2Int';
import type { ModelCollection } from './AbstractModel';

/** Hands out the slots of the 2-D models. Kinds go by name here, since their classes ask this file for their slot. */
export class ModelsRegistrator {
  static readonly defaultModelsRegistrator = new ModelsRegistrator();

  private readonly types = new Type2Int<string>();
  readonly transformModelTypeInt = this.types.getId('TransformModel');
  readonly worldColorModelTypeInt = this.types.getId('WorldColorModel');
  readonly colorCorrectionModelTypeInt = this.types.getId('ColorCorrectionModel');
  readonly vertexColorModelTypeInt = this.types.getId('VertexColorModel');
  readonly maskModelTypeInt = this.types.getId('MaskModel');
  readonly multiMaskModelTypeInt = this.types.getId('MultiMaskModel');
  readonly rasterizerModelTypeInt = this.types.getId('RasterizerModel');
  readonly multiRasterizerModelTypeInt = this.types.getId('MultiRasterizerModel');
  readonly timeScaleModelTypeInt = this.types.getId('TimeScaleModel');
  readonly soundModelTypeInt = this.types.getId('SoundModel');
  readonly modelsCount = this.types.nextId;

  createCollection(): ModelCollection {
    return Array.from({ length: this.modelsCount }, () => undefined);
  }
}
