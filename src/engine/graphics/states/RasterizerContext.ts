import { RectangleF } from '../math/RectangleF';
import { ViewPort } from '../ViewPort';
import type { RasterizerState } from './states';

/**
 * A rasterizer state with the rectangles that it switches on. The scissor of a node's context counts in scene
 * coordinates; the batch layer hands the device context one that counts in pixels.
 */
export class RasterizerContext {
  readonly scissor = new RectangleF();
  private readonly ownViewPort = new ViewPort();

  constructor(public state: RasterizerState) {}

  get viewPort() {
    return this.ownViewPort;
  }

  set viewPort(viewPort: ViewPort) {
    this.ownViewPort.copyFrom(viewPort);
  }

  copyFrom(other: RasterizerContext) {
    this.state = other.state;
    this.scissor.copyFrom(other.scissor);
    this.viewPort = other.viewPort;
    return this;
  }

  /** Rectangles that are switched off do not count. */
  equals(other: RasterizerContext) {
    const { scissorTestEnable, viewPortEnable } = this.state.description;
    return (
      this.state === other.state &&
      (!scissorTestEnable || this.scissor.equals(other.scissor)) &&
      (!viewPortEnable || this.viewPort.equals(other.viewPort))
    );
  }
}
