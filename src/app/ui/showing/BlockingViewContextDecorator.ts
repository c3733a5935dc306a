import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { WidgetNode } from '#engine/nodes/controls/WidgetNode';
import type { IViewContext, Showing } from './IViewContext';

/** A view context that also takes the input from a node while its popup is open. */
export class BlockingViewContextDecorator implements IViewContext {
  constructor(
    private readonly context: IViewContext,
    private readonly node: ContainerNode,
  ) {}

  showModalPopupV3Async<T>(...showing: Showing<T>) {
    return this.blockAsync(() => this.context.showModalPopupV3Async(...showing));
  }

  showModalScreenV3Async<T>(...showing: Showing<T>) {
    return this.blockAsync(() => this.context.showModalScreenV3Async(...showing));
  }

  showModalSnapshotPopupV3Async<T>(...showing: Showing<T>) {
    return this.blockAsync(() => this.context.showModalSnapshotPopupV3Async(...showing));
  }

  showPopupV3Async<T>(...showing: Showing<T>) {
    return this.blockAsync(() => this.context.showPopupV3Async(...showing));
  }

  showForcedV3Async<T>(...showing: Showing<T>) {
    return this.blockAsync(() => this.context.showForcedV3Async(...showing));
  }

  private async blockAsync<T>(showAsync: () => Promise<T>): Promise<T> {
    const shield = WidgetNode.createShield(this.node.game);
    shield.drawOrder = Number.MAX_SAFE_INTEGER;
    this.node.addChild(shield);
    try {
      return await showAsync();
    } finally {
      shield.dispose();
    }
  }
}
