import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { CellPositions } from './chipServices';

/** Finds the positions that re-spins can still fill. */
export class NonStickyPositionsProvider {
  private readonly response = inject(kit.IResponseProvider);

  get viewReels() {
    return this.response.current.viewReels;
  }

  /** Reel by reel, from the top. */
  getEmptyPositions(): number[] {
    const { viewReels } = this;
    const { stickyIndexes } = this.response.current;
    return viewReels
      .flatMap((icons, reel) => icons.map((_, line) => line * viewReels.length + reel))
      .filter((position) => !stickyIndexes.includes(position));
  }
}

export class LightsControl {
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly cells = inject(CellPositions);

  showLights(position: number) {
    const { node } = this;
    node.transformModel.position = this.cells.locate(position);
    node.postStateMachineEvent('on');
  }

  hideLights() {
    this.node.postStateMachineEvent('off');
  }

  private get node() {
    return kit.requiredNode(this.scenes.slotScene, ControlNode, 'last_position_light');
  }
}
export { LightsControl as ILightsControl };

/** Lights the last position that is free. */
export class EmptyPositionLightsController {
  private readonly control = inject(LightsControl);
  private readonly provider = inject(NonStickyPositionsProvider);

  showLights() {
    const [last, ...others] = this.provider.getEmptyPositions();
    if (last !== undefined && !others.length) this.control.showLights(last);
  }

  hideLights() {
    this.control.hideLights();
  }
}
