import { CullMode } from '../enums';
import { ResourceManager } from '../ResourceManager';
import { RasterizerContext } from './RasterizerContext';
import type { RasterizerContextDescription } from './RasterizerContextDescription';
import { RasterizerDescription } from './RasterizerDescription';
import type { RasterizerState } from './states';

export class RasterizerStatesManager extends ResourceManager<RasterizerDescription, RasterizerState> {
  readonly scissorDisableViewPortDisable = this.getResource(RasterizerDescription.SCISSOR_DISABLE_VIEW_PORT_DISABLE);
  readonly scissorDisableViewPortEnable = this.getResource(RasterizerDescription.SCISSOR_DISABLE_VIEW_PORT_ENABLE);
  readonly scissorEnableViewPortDisable = this.getResource(RasterizerDescription.SCISSOR_ENABLE_VIEW_PORT_DISABLE);
  readonly scissorEnableViewPortEnable = this.getResource(RasterizerDescription.SCISSOR_ENABLE_VIEW_PORT_ENABLE);
  private readonly named = [
    this.scissorDisableViewPortDisable,
    this.scissorDisableViewPortEnable,
    this.scissorEnableViewPortDisable,
    this.scissorEnableViewPortEnable,
  ];
  private readonly wanted = new RasterizerDescription();

  getState(scissorTestEnable: boolean, viewPortEnable: boolean, cullMode = CullMode.None) {
    if (cullMode === CullMode.None) return this.named[2 * Number(scissorTestEnable) + Number(viewPortEnable)]!;
    this.wanted.scissorTestEnable = scissorTestEnable;
    this.wanted.viewPortEnable = viewPortEnable;
    this.wanted.cullMode = cullMode;
    return this.getResource(this.wanted);
  }

  createContext({ scissorTestEnable, viewPortEnable, scissor, viewPort }: RasterizerContextDescription) {
    const context = new RasterizerContext(this.getState(scissorTestEnable, viewPortEnable));
    context.scissor.copyFrom(scissor);
    context.viewPort = viewPort;
    return context;
  }

  protected createResource(description: RasterizerDescription) {
    return this.graphicsDevice.createRasterizerState(description);
  }
}
