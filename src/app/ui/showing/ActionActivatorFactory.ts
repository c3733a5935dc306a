import { inject } from '#core/di/inject';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { IFramePulse } from '#engine/scene/IFramePulse';

export class ActionActivatorFactory {
  private readonly framePulse = inject(IFramePulse);

  create(): ActionActivator {
    return new ActionActivator(this.framePulse);
  }
}
