import { Rectangle } from '../math/Rectangle';
import type { IRectangle } from '../math/RectangleBase';
import { RectangleF } from '../math/RectangleF';
import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator } from './ModelsRegistrator';
import type { TransformModel } from './TransformModel';

/** A node's scissor, and its upright bounds in the world. */
export class RasterizerModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.rasterizerModelTypeInt;

  scissorEnable = false;
  readonly worldScissor = new RectangleF();
  dirty = true;
  private readonly ownScissor = new Rectangle();
  private worldVersion = 0;

  get intType() {
    return RasterizerModel.INT_TYPE;
  }

  get scissor(): Readonly<Rectangle> {
    return this.ownScissor;
  }

  set scissor(scissor: IRectangle) {
    this.ownScissor.copyFrom(scissor);
    this.dirty = true;
  }

  calculate({ worldTransform, worldVersion }: TransformModel) {
    if (this.dirty || worldVersion !== this.worldVersion) {
      worldTransform.boundingRectangle(this.ownScissor, this.worldScissor);
    }
    this.worldVersion = worldVersion;
    this.dirty = false;
  }
}
