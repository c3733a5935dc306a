import { RectangleF } from '../math/RectangleF';
import { ModelsRegistrator } from './ModelsRegistrator';
import { MultiModel } from './MultiModel';
import type { RasterizerModel } from './RasterizerModel';

/** What all the scissors on the way to a node let through. */
export class MultiRasterizerModel extends MultiModel<RasterizerModel> {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.multiRasterizerModelTypeInt;
  static readonly MAXIMUM: Readonly<RectangleF> = new RectangleF(-1e6, -1e6, 2e6, 2e6);

  worldEnable = false;
  readonly worldScissor = new RectangleF();

  get intType() {
    return MultiRasterizerModel.INT_TYPE;
  }

  get rasterizerModels(): readonly RasterizerModel[] {
    return this.models;
  }

  calculate() {
    this.worldEnable = false;
    this.worldScissor.copyFrom(MultiRasterizerModel.MAXIMUM);
    for (let index = 0; index < this.modelsCount; index++) {
      const { scissorEnable, worldScissor } = this.models[index]!;
      if (!scissorEnable) continue;
      this.worldEnable = true;
      RectangleF.intersect(this.worldScissor, worldScissor, this.worldScissor);
    }
  }
}
