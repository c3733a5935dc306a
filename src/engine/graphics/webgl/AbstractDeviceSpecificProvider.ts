import { GraphicsDeviceCapabilities } from '../enums';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import type { GraphicsDeviceSpecific } from './GraphicsDeviceSpecific';

export abstract class AbstractDeviceSpecificProvider {
  constructor(
    protected readonly device: IGraphicsDevice,
    /** The `GraphicsDeviceCapabilities` to use where the context has them. */
    readonly useCapabilities: number = GraphicsDeviceCapabilities.None,
    readonly version = 0,
  ) {}

  abstract getDeviceSpecific(): GraphicsDeviceSpecific;

  getExtensions() {
    return this.device.immediateContext.gl.getSupportedExtensions() ?? [];
  }
}
