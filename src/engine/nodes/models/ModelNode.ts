import type { Effect } from '../../graphics/effects/Effect';
import { EffectRegistrator } from '../../graphics/effects/EffectRegistrator';
import { findModel, type ModelCollection } from '../../graphics/models/AbstractModel';
import { ModelsRegistrator } from '../../graphics/models/ModelsRegistrator';
import { MultiMaskModel } from '../../graphics/models/MultiMaskModel';
import type { TransformModel } from '../../graphics/models/TransformModel';
import type { GameTime } from '../../scene/GameTime';
import { copyModels } from './renderStateDrawing';
import { RenderStatesNode } from './RenderStatesNode';

/** Puts a model of its own into the collection that all nodes below it get. */
export abstract class ModelNode extends RenderStatesNode {
  private readonly ownModels = ModelsRegistrator.defaultModelsRegistrator.createCollection();

  /** `models` is the node's own copy of what it has inherited. */
  protected abstract addModels(models: ModelCollection): void;

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    this.addModels(copyModels(models, this.ownModels));
    super.update(gameTime, parent, this.ownModels);
  }
}

/** A model node whose model shows only through an effect. Where its scene gives it none, it takes one that fits. */
export abstract class ShadingNode extends ModelNode {
  private ownEffect: Effect | undefined;
  private ownInterfaces = 0;

  protected chooseEffect(models: ModelCollection) {
    if (this.renderStates.effect && this.renderStates.effect !== this.ownEffect) return;
    const kinds = EffectRegistrator.defaultEffectRegistrator;
    const masks = findModel(models, MultiMaskModel)?.modelsCount ?? 0;
    // A joint effect, which also keeps up what the nodes above have set.
    const interfaces =
      kinds.vertexColorInterface | kinds.hueInterface | (masks > 1 ? kinds.multiMaskInterface : kinds.maskInterface);
    if (interfaces !== this.ownInterfaces) this.ownEffect = this.game.renderSupport.effectFactory.create(interfaces);
    this.ownInterfaces = interfaces;
    this.renderStates.effect = this.ownEffect;
  }
}
