import type { RenderStates } from '../../graphics/batch/RenderStates';
import type { ModelCollection } from '../../graphics/models/AbstractModel';
import { EffectParamsBinder } from '../../graphics/models/EffectParamsBinder';
import type { RenderContext } from '../../graphics/RenderContext';

/** What a node has before its first update. Nobody writes into it. */
export const NO_MODELS: ModelCollection = [];

/** Fills the effect from the models and pushes the states. True when there were any, which the caller then pops. */
export function pushRenderStates(context: RenderContext, states: RenderStates | undefined, models: ModelCollection) {
  if (!states?.statesFlags) return false;
  if (states.effect) EffectParamsBinder.bind(models, states.effect);
  context.batchStateManager.push(states);
  return true;
}

export function copyModels(from: ModelCollection, to: ModelCollection) {
  for (let slot = 0; slot < to.length; slot++) to[slot] = from[slot];
  return to;
}
