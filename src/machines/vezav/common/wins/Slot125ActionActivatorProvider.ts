import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import type { IFramePulse } from '#engine/scene/IFramePulse';

/** Makes activators that all run on one pulse. */
export class Slot125ActionActivatorProvider {
  constructor(private readonly framePulse: IFramePulse) {}

  getActionActivator(action?: AbstractAction) {
    return new ActionActivator(this.framePulse, action);
  }
}
