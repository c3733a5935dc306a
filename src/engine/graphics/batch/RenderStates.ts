import type { Effect } from '../effects/Effect';
import type { ProjectionState } from '../states/ProjectionState';
import type { RasterizerContext } from '../states/RasterizerContext';
import type { BlendState, DepthStencilState, SamplerState } from '../states/states';

/** The states that a node sets for itself and its descendants; an absent one is inherited. */
export class RenderStates {
  blendState: BlendState | undefined = undefined;
  samplerState: SamplerState | undefined = undefined;
  /** Its scissor counts in scene coordinates and narrows the one around it. */
  rasterizerContext: RasterizerContext | undefined = undefined;
  depthStencilState: DepthStencilState | undefined = undefined;
  projectionState: ProjectionState | undefined = undefined;
  effect: Effect | undefined = undefined;

  /** One bit for each state that is set. */
  get statesFlags() {
    return (
      (this.blendState ? 1 : 0) |
      (this.samplerState ? 2 : 0) |
      (this.rasterizerContext ? 4 : 0) |
      (this.depthStencilState ? 8 : 0) |
      (this.projectionState ? 16 : 0) |
      (this.effect ? 32 : 0)
    );
  }
}
