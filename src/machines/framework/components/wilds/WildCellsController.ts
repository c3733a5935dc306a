import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';

export class WildCellsController {
  private readonly cells: readonly ControlNode[];

  constructor(slotScene: ContainerNode) {
    this.cells = slotScene.findByIdAs(ContainerNode, 'wild_holder')?.findAllByPattern('wild_{0}') ?? [];
  }

  /** Starts all at once, and resolves when the first is over. */
  async showAnimationsAsync(items: readonly { readonly position: number }[], token?: CancellationToken) {
    const shows = items.flatMap(
      ({ position }) => this.cells[position]?.postStateMachineEventAsync('show', token) ?? [],
    );
    if (shows.length) await Promise.race(shows);
  }
}

/** The names under which wilds that fill a reel are found. The machine fills the braces; "{1}" is the reel. */
export class WildReelConfig {
  scenePath = 'slot/wild_reel/wild{0}.object';
  holderPath = 'wildHolder{0}_reel{1}';
  iconIndex = 15;
  engineIndexes: readonly number[] = [0, 1];
}
export { WildReelConfig as IWildReelConfig };
