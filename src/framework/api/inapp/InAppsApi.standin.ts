import { answers, type Partly, playerState } from '#standin/answers';
import { InAppEventsTools } from '../../enums/InAppEvents';
import type { InAppMessage } from './InAppMessage';
import { InAppsApi } from './InAppsApi';

/** The messages that are assigned to a player, each with its `eventType`; none at first. */
export const inAppMessages = playerState('in-app messages', (): Partly<InAppMessage>[] => []);

/** The messages that every player has. The stand-in of a feature adds its own. */
export const commonMessages: Partly<InAppMessage>[] = [];

export default answers(InAppsApi, {
  getMessagesAsync: ({ event }, player) =>
    [...player.state(inAppMessages), ...commonMessages].filter(
      ({ eventType }) => eventType === InAppEventsTools.tryParse(event),
    ),
});
