import { answers, playerState } from '#standin/answers';
import { type EventJson, EventStreamApi } from './EventStreamApi';

const KEPT_EVENTS = 100;

/** The latest events of a player, for tests and for a look at what the client reports. */
export const receivedEvents = playerState('analytics events', (): EventJson[] => []);

export default answers(EventStreamApi, {
  sendEvents: (events, player) => {
    const received = player.state(receivedEvents);
    received.push(...events.slice(-KEPT_EVENTS));
    received.splice(0, received.length - KEPT_EVENTS);
    return {};
  },
});
