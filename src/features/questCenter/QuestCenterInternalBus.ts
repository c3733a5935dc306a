import { Handle } from '#core/tasks/Handle';
import { QuestCenterTab } from '../common/quests/questCenterRecords';

/** Hands what is sent under a key to the one handler that the key has. Without a handler nothing happens. */
export class KeyedEventDispatcher<Key, Argument> {
  private readonly handlers = new Map<Key, (argument: Argument) => void>();

  /** The first handler of a key stays until it is disconnected, which disposing its handle does. */
  connect(key: Key, handler: (argument: Argument) => void) {
    if (this.handlers.has(key)) return new Handle(() => {});
    this.handlers.set(key, handler);
    return new Handle(() => this.disconnect(key));
  }

  sendEvent(key: Key, argument: Argument) {
    this.handlers.get(key)?.(argument);
  }

  disconnect(key: Key) {
    this.handlers.delete(key);
  }
}

/** Leads the player to another tab, and there to a milestone by its place from 1. */
export class QuestCenterRedirectBusEvent {
  constructor(
    readonly redirectTab = QuestCenterTab.Binge,
    readonly positionOfMilestoneRoutedTo = 0,
  ) {}
}

/** By it the tabs ask the open Quest Center for another tab. */
export class QuestCenterInternalBus extends KeyedEventDispatcher<
  typeof QuestCenterRedirectBusEvent,
  QuestCenterRedirectBusEvent
> {}
