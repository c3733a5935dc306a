import { ShadingTextureNode } from './ShadingTextureNode';

/** Gives its texture to the effect of its render states, such as the map of a displacement. */
export class EffectTextureNode extends ShadingTextureNode {
  protected override onEffectBound() {
    this.renderStates.effect?.setTexture(this.texture, this.transformModel.worldTransform);
  }

  protected addModels() {}
}
