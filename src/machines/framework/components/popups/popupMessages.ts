import type { IEventAggregator } from '#core/bus/IEventAggregator';
import { Awaiter } from '#core/tasks/Awaiter';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { DefaultPopupIds } from '../DefaultPopupIds';

/** A message that may have a popup. Whoever shows it sets `isTaken` at once, and releases the awaiter on every path. */
export interface IPopupMessage {
  readonly awaiter?: Awaiter;
  isTaken?: boolean;
}

export abstract class AwaitedMessage implements IPopupMessage {
  readonly awaiter = new Awaiter();
  isTaken = false;
}

/** Sends the message and resolves when its popup has closed, or at once when the machine has none for it. */
export async function sendAndWaitAsync(events: IEventAggregator, message: AwaitedMessage, token: CancellationToken) {
  message.awaiter.addRef();
  events.sendMessage(message);
  if (!message.isTaken) message.awaiter.release();
  await withCancellation(message.awaiter.task, token);
}

export class SlotEventsStartSlot extends AwaitedMessage {
  constructor(readonly animationName: string = DefaultPopupIds.ANIM) {
    super();
  }
}

export class ReSpinsStart extends AwaitedMessage {
  constructor(
    readonly count = 0,
    readonly maxCount = count,
  ) {
    super();
  }
}

// A message that derives from a concrete one would also have the popup of that one.

export abstract class SeriesWonMessage extends AwaitedMessage {
  constructor(readonly winAmount = 0) {
    super();
  }
}
export class ReSpinsEnd extends SeriesWonMessage {}
export class LockItLinkEventsEnd extends SeriesWonMessage {}

export class LockItLinkEventsStart extends AwaitedMessage {
  constructor(
    readonly count = 0,
    readonly fromMinigame = false,
  ) {
    super();
  }
}

export abstract class JackpotMessage extends AwaitedMessage {
  constructor(
    readonly winAmount = 0,
    readonly jackpotId = 0,
    readonly jackpotMultiplier = 1,
  ) {
    super();
  }
}
export class JackpotEventsWon extends JackpotMessage {}

/** A listener's popup has closed. */
export class SlotEventsListenerPopupClosed {
  constructor(readonly cause: object) {}
}

/** The start popup of free spins has closed, so their music may begin. */
export class SoundEventsStartFreeSpinsClose {}
