import { Signal } from '#core/signals/Signal';
import { AbstractNode } from '#engine/nodes/AbstractNode';

/** Tells when it has moved in the world, so that content can be aligned with it. */
export class TransformNotifyingNode extends AbstractNode {
  readonly transformModelChanged = new Signal();

  override update(...pass: Parameters<AbstractNode['update']>) {
    super.update(...pass);
    if (this.transformModel.worldDirty) this.transformModelChanged.emit();
  }

  protected override onDisposing(disposing: boolean) {
    super.onDisposing(disposing);
    this.transformModelChanged.clear();
  }
}
