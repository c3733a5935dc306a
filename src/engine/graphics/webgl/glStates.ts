import { CullMode } from '../enums';
import { BlendState, DepthStencilState, RasterizerState, SamplerState } from '../states/states';
import { GlHelper } from './GlHelper';

// Each state translates its description once, so that a bad one fails here and a draw only passes numbers on.

export class GlBlendState extends BlendState {
  readonly enabled = this.description.enable;
  readonly equationMode = GlHelper.blendFunction2Gl(this.description.blendFunction);
  readonly equationAlphaMode = GlHelper.blendFunction2Gl(this.description.blendAlphaFunction);
  readonly blendFactorSrc = GlHelper.blendFactor2Gl(this.description.sourceBlendFactor);
  readonly blendAlphaFactorSrc = GlHelper.blendFactor2Gl(this.description.sourceAlphaBlendFactor);
  readonly blendFactorDest = GlHelper.blendFactor2Gl(this.description.destinationBlendFactor);
  readonly blendAlphaFactorDest = GlHelper.blendFactor2Gl(this.description.destinationAlphaBlendFactor);
  readonly colorWriteMask = this.description.colorWriteMask;
}

export class GlDepthStencilState extends DepthStencilState {
  readonly depthEnable = this.description.depthEnable;
  readonly depthWriteEnable = this.description.depthWriteEnable;
  readonly depthFunction = GlHelper.compareFunc2Gl(this.description.depthFunction);
  readonly stencilEnable = this.description.stencilEnable;
  readonly stencilFunction = GlHelper.compareFunc2Gl(this.description.stencilFunction);
  readonly referenceValue = this.description.referenceValue;
  readonly stencilMask = this.description.stencilMask;
  readonly stencilWriteMask = this.description.stencilWriteMask;
  readonly failStencilOperation = GlHelper.stencilOperation2GL(this.description.fail);
  readonly zFailStencilOperation = GlHelper.stencilOperation2GL(this.description.zFail);
  readonly zPassStencilOperation = GlHelper.stencilOperation2GL(this.description.zPass);
}

export class GlRasterizerState extends RasterizerState {
  readonly scissorEnable = this.description.scissorTestEnable;
  readonly viewPortEnable = this.description.viewPortEnable;
  readonly cullEnable = this.description.cullMode !== CullMode.None;
  readonly cullFaceMode = GlHelper.cullMode2Gl(this.description.cullMode);
  readonly polygonMode = this.description.fillMode;
}

export class GlSamplerState extends SamplerState {
  readonly minFilter = GlHelper.minFilter2GL(this.description.minFilter);
  /** For textures without mips, which a mip filter would draw black. */
  readonly oneLevelMinFilter = GlHelper.magFilter2GL(this.description.minFilter);
  readonly magFilter = GlHelper.magFilter2GL(this.description.magFilter);
  readonly addressModeU = GlHelper.addressMode2Gl(this.description.addressModeU);
  readonly addressModeV = GlHelper.addressMode2Gl(this.description.addressModeV);
  readonly mipLodBias = this.description.mipLodBias;
}
