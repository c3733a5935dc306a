import { answers, playerState } from '#standin/answers';
import { type EventJson, EventStreamApi } from './EventStreamApi';

const KEPT_EVENTS = 100;

/** The latest events of a player, for tests and for a look at what the client reports. */
export const receivedEvents = playerState('analytics events', (): EventJson[] => []);

/** By id, the in-app messages that the client has shown. */
export const seenInApps = playerState('seen in-app messages', (): Record<number, boolean> => ({}));

export default answers(EventStreamApi, {
  sendEvents: (events, player) => {
    const received = player.state(receivedEvents);
    received.push(...events.slice(-KEPT_EVENTS));
    received.splice(0, received.length - KEPT_EVENTS);
    const shown = events.filter(({ event_name: name }) => name === 'in_app_impression_success');
    for (const { in_app_id: id } of shown) player.state(seenInApps)[Number(id)] = true;
    return {};
  },
});
