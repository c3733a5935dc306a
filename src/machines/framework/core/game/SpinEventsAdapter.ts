import { listens, on } from '#core/bus/handles';
import { Signal } from '#core/signals/Signal';
import { ReelsEventsAccelerate } from '../messages/slotMessages';

/** Tells features of the spins of whichever machine is open. */
export class SpinEventsAdapter {
  readonly onSpinStarted = new Signal();
  readonly listening = listens(
    this,
    on(ReelsEventsAccelerate, () => this.onSpinStarted.emit()),
  );
}
export { SpinEventsAdapter as ISpinEventsAdapter };
