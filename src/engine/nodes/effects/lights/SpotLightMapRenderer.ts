import { Matrix2D } from '../../../graphics/math/Matrix2D';
import { Size } from '../../../graphics/math/Size';
import { Vector2D } from '../../../graphics/math/Vector2D';
import { TransformModel } from '../../../graphics/models/TransformModel';
import type { RenderContext } from '../../../graphics/RenderContext';
import { LightMapRenderer } from './LightMapRenderer';

const angle = /* @__PURE__ */ new Vector2D();
const mapScale = /* @__PURE__ */ new Vector2D();

/** A light map whose light stands where a node stands, and grows with it. */
export class SpotLightMapRenderer extends LightMapRenderer {
  lightTransform = TransformModel.IDENTITY;
  lightMapRenderTransform = TransformModel.IDENTITY;
  /** It is in the coordinates of the light. */
  readonly spotRenderSize = new Size();
  /** In the coordinates of the render transform, from (0, 0) on. */
  readonly lightMapRenderSize = new Size();
  private readonly scale = new Vector2D();

  override doRender(context: RenderContext) {
    const { center, scale, spotRenderSize } = this;
    const { width, height, isEmpty } = this.lightMapRenderSize;
    const light = this.lightTransform.worldTransform;
    const map = this.lightMapRenderTransform.worldTransform;
    if (isEmpty || !map.invertTransformVector(light.position, center)) return;
    center.set(center.x / width, center.y / height);
    // Only the light's scale counts: its whole matrix would shrink the spot when the light turns.
    Matrix2D.decompose(light.transform, angle, scale);
    Matrix2D.decompose(map.transform, angle, mapScale);
    scale.set(Math.abs(scale.x / mapScale.x) / width, Math.abs(scale.y / mapScale.y) / height);
    this.spotSize.set(spotRenderSize.width * scale.x, spotRenderSize.height * scale.y);
    super.doRender(context);
  }
}
