import { MaskMode } from '../enums';
import type { MaskModel } from './MaskModel';
import { ModelsRegistrator } from './ModelsRegistrator';
import { MultiModel } from './MultiModel';

export class MultiMaskModel extends MultiModel<MaskModel> {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.multiMaskModelTypeInt;

  maskMode = MaskMode.Add;

  get intType() {
    return MultiMaskModel.INT_TYPE;
  }

  get maskModels(): readonly MaskModel[] {
    return this.models;
  }
}
