import { type EventAggregatorHandleMethodWrapper, handles, type MessageClass, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import type { Controller } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';

/** Hands the messages of one type to a machine's controller and to all below it, until it is disposed. */
export class MachineControllerListener {
  readonly handle: EventAggregatorHandleMethodWrapper;
  private readonly eventAggregator = inject(IEventAggregator);

  constructor(type: MessageClass, machineController: Pick<Controller, 'dispatchDivingEvent'>) {
    this.handle = handles(
      this,
      on(type, (message) => machineController.dispatchDivingEvent(message)),
    );
    this.eventAggregator.addListener(this);
  }

  dispose() {
    this.eventAggregator.removeListener(this);
  }
}
