import { Rectangle } from '../../graphics/math/Rectangle';
import type { IRectangle } from '../../graphics/math/RectangleBase';
import type { IPoint } from '../../graphics/math/Vector2D';
import { findModel, type ModelCollection } from '../../graphics/models/AbstractModel';
import { MultiRasterizerModel } from '../../graphics/models/MultiRasterizerModel';
import { RasterizerModel } from '../../graphics/models/RasterizerModel';
import type { RenderContext } from '../../graphics/RenderContext';
import type { PropertyMap } from '../PropertyMap';
import { ModelNode } from './ModelNode';

/** Cuts its children to a rectangle of its own coordinates; what is cut off cannot be touched either. */
export class RasterizerNode extends ModelNode {
  readonly rasterizerModel = new RasterizerModel();
  private readonly multiRasterizerModel = new MultiRasterizerModel(this.rasterizerModel);

  static override registerProperties(map: PropertyMap) {
    map.registerMember('ScissorEnable', (node: RasterizerNode) => node.rasterizerModel, 'scissorEnable', false);
    map.register(
      'Scissor',
      (node: RasterizerNode, scissor: IRectangle) => (node.rasterizerModel.scissor = scissor),
      (node) => node.rasterizerModel.scissor.clone(),
      Rectangle.EMPTY,
    );
    return super.registerProperties(map);
  }

  override draw(context: RenderContext) {
    const { rasterizerModel: model } = this;
    if (!model.scissorEnable) return super.draw(context);
    // Here and not in the update, which a node at rest does not get when only its scissor changes.
    model.calculate(this.transformModel);
    if (model.worldScissor.isEmpty) return;
    context.batchStateManager.pushScissor(model.worldScissor);
    super.draw(context);
    context.batchStateManager.pop();
  }

  protected addModels(models: ModelCollection) {
    this.multiRasterizerModel.appendFrom(findModel(models, MultiRasterizerModel));
    models[RasterizerModel.INT_TYPE] = this.rasterizerModel;
    models[MultiRasterizerModel.INT_TYPE] = this.multiRasterizerModel;
  }

  protected override passesToChildren(point: IPoint) {
    return !this.rasterizerModel.scissorEnable || this.isPointIn(this.rasterizerModel.scissor, point);
  }
}
