import { ResourceManager } from '../ResourceManager';
import { SamplerDescription } from './SamplerDescription';
import type { SamplerState } from './states';

export class SamplerStatesManager extends ResourceManager<SamplerDescription, SamplerState> {
  readonly linearClamp = this.getResource(SamplerDescription.LINEAR_CLAMP);
  readonly nearestClamp = this.getResource(SamplerDescription.NEAREST_CLAMP);

  protected createResource(description: SamplerDescription) {
    return this.graphicsDevice.createSamplerState(description);
  }
}
