import type { Description } from '../Description';
import { GraphicsResource } from '../GraphicsResource';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import type { BlendDescription } from './BlendDescription';
import type { DepthStencilDescription } from './DepthStencilDescription';
import type { RasterizerDescription } from './RasterizerDescription';
import type { SamplerDescription } from './SamplerDescription';

/** States never change. They come from the managers of the render support, one for each description. */
abstract class RenderState<D extends Description> extends GraphicsResource {
  constructor(
    device: IGraphicsDevice,
    readonly description: Readonly<D>,
  ) {
    super(device);
  }
}

export abstract class BlendState extends RenderState<BlendDescription> {}
export abstract class DepthStencilState extends RenderState<DepthStencilDescription> {}
export abstract class RasterizerState extends RenderState<RasterizerDescription> {}
export abstract class SamplerState extends RenderState<SamplerDescription> {}
