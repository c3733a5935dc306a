import type { RenderContext } from '../../graphics/RenderContext';
import { ShadingTextureNode } from './ShadingTextureNode';

/** Gives its texture to the effect of its render states, such as the map of a displacement. */
export class EffectTextureNode extends ShadingTextureNode {
  override draw(context: RenderContext) {
    this.renderStates.effect?.setTexture(this.texture, this.transformModel.worldTransform);
    super.draw(context);
  }

  protected addModels() {}
}
