import { CancellationTokenSource, type CancellationToken } from '#core/tasks/CancellationToken';
import { Handle } from '#core/tasks/Handle';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { Mode } from '#framework/util/Mode';
import type { PopupLayoutBase } from '../popups/PopupLayoutBase';
import type { NodeShowingProcessors } from './IShowProcessor';
import { ViewContextControllerBase } from './ViewContextControllerBase';

/** Shows popups over one node. They stand in the node's layer or above it, and close when the node is disposed. */
export class ViewContext extends ViewContextControllerBase {
  constructor(private readonly node: AbstractNode) {
    super();
  }

  override async showWithCancellation<T>(
    popup: PopupLayoutBase<T>,
    mode: Mode,
    token?: CancellationToken,
    processors?: NodeShowingProcessors,
  ): Promise<T> {
    const showing = new CancellationTokenSource();
    if (this.node.isDisposed) showing.cancel();
    using _node = this.node.disposed.add(showing.cancel, showing);
    using _token = token?.register(() => showing.cancel());
    using _cover = popup.coversScreen ? this.hideNode() : undefined;
    return await super.showWithCancellation(popup, mode, showing.token, processors);
  }

  protected override layerOf(mode: Mode): Mode {
    return Math.max(mode, this.components.modeOf(this.node) ?? Mode.Normal);
  }

  private hideNode(): Handle | undefined {
    const { node } = this;
    if (node.hidden) return undefined;
    node.hidden = true;
    return new Handle(() => (node.hidden = false));
  }
}
