import { ResourceManager } from '../ResourceManager';
import { DepthStencilDescription } from './DepthStencilDescription';
import type { DepthStencilState } from './states';

export class DepthStencilStatesManager extends ResourceManager<DepthStencilDescription, DepthStencilState> {
  readonly disabled = this.getResource(DepthStencilDescription.DISABLED);
  readonly depthLess = this.getResource(DepthStencilDescription.DEPTH_LESS);
  readonly depthGreater = this.getResource(DepthStencilDescription.DEPTH_GREATER);
  readonly stencilAlwaysReplace = this.getResource(DepthStencilDescription.STENCIL_ALWAYS_REPLACE);
  readonly stencilEqualKeep = this.getResource(DepthStencilDescription.STENCIL_EQUAL_KEEP);
  readonly stencilNeverReplace = this.getResource(DepthStencilDescription.STENCIL_NEVER_REPLACE);
  readonly stencilNotEqualKeep = this.getResource(DepthStencilDescription.STENCIL_NOT_EQUAL_KEEP);

  protected createResource(description: DepthStencilDescription) {
    return this.graphicsDevice.createDepthStencilState(description);
  }
}
