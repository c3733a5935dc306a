import { Signal } from '#core/signals/Signal';
import { ControlNode } from '#engine/nodes/ControlNode';

/** The node under which all that an open machine shows stands. Others find it by its id. */
export class SlotRootObject extends ControlNode {
  override id = 'SlotRootObject';
  readonly deinitialized = new Signal();

  protected override onDeinitialize() {
    this.deinitialized.emit();
    super.onDeinitialize();
  }

  protected override onDisposing(disposing: boolean) {
    super.onDisposing(disposing);
    this.deinitialized.clear();
  }
}
