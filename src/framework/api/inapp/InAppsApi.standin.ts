import { answers, type Partly, playerState } from '#standin/answers';
import { InAppEventsTools } from '../../enums/InAppEvents';
import type { InAppMessage } from './InAppMessage';
import { InAppsApi } from './InAppsApi';

/** The messages that are assigned to a player, each with its `eventType`; none at first. */
export const inAppMessages = playerState('in-app messages', (): Partly<InAppMessage>[] => []);

export default answers(InAppsApi, {
  getMessagesAsync: ({ event }, player) =>
    player.state(inAppMessages).filter(({ eventType }) => eventType === InAppEventsTools.tryParse(event)),
});
