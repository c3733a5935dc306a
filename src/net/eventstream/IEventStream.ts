import { service } from '#core/di/service';
import type { Event } from './Event';

/** Where the configuration of the events came from. */
export enum EventStreamSource {
  None,
  Server,
  IncludedInBuild,
  IncludedInBuildAsUserChoice,
}

export interface IEventStream {
  readonly configSource: EventStreamSource;
  /** Queues the event; never fails. */
  write(event: Event): void;
}
export const IEventStream = service<IEventStream>('IEventStream');
