import type { Effect } from '../effects/Effect';
import { InterruptBatchReason } from '../enums';
import type { RenderSupport } from '../RenderSupport';
import type { ProjectionState } from '../states/ProjectionState';
import { RasterizerContext } from '../states/RasterizerContext';
import type { BlendState, DepthStencilState, SamplerState } from '../states/states';
import type { RenderTarget } from '../textures/RenderTarget';

/** All the states of a draw, with the inherited ones filled in. */
export class BatchStates {
  blendState: BlendState;
  samplerState: SamplerState;
  /** In pixels, and always with a view port. */
  readonly rasterizerContext: RasterizerContext;
  depthStencilState: DepthStencilState;
  projectionState: ProjectionState;
  effect: Effect;
  renderTarget: RenderTarget | undefined = undefined;

  constructor(support: RenderSupport) {
    this.blendState = support.blendStatesManager.alphaBlend;
    this.samplerState = support.samplerStatesManager.linearClamp;
    this.rasterizerContext = new RasterizerContext(support.rasterizerStatesManager.scissorDisableViewPortEnable);
    this.depthStencilState = support.depthStencilStatesManager.disabled;
    this.projectionState = support.defaultProjectionState;
    this.effect = support.defaultEffect;
  }

  copyFrom(other: BatchStates) {
    this.blendState = other.blendState;
    this.samplerState = other.samplerState;
    this.rasterizerContext.copyFrom(other.rasterizerContext);
    this.depthStencilState = other.depthStencilState;
    this.projectionState = other.projectionState;
    this.effect = other.effect;
    this.renderTarget = other.renderTarget;
    return this;
  }

  /** Why what is drawn with the other states cannot join a batch of these. */
  differenceTo(other: BatchStates): InterruptBatchReason {
    return (
      (this.blendState === other.blendState ? 0 : InterruptBatchReason.BlendStateChange) |
      (this.samplerState === other.samplerState ? 0 : InterruptBatchReason.SamplerStateChange) |
      (this.rasterizerContext.equals(other.rasterizerContext) ? 0 : InterruptBatchReason.RasterizerStateChange) |
      (this.depthStencilState === other.depthStencilState ? 0 : InterruptBatchReason.DepthStencilStateChange) |
      (this.projectionState === other.projectionState ? 0 : InterruptBatchReason.ProjectionChange) |
      (this.effect === other.effect || this.effect.equals(other.effect) ? 0 : InterruptBatchReason.EffectChange)
    );
  }
}
