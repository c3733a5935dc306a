import { json, list, string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { post, restApi } from '../pipeline/restApi';

export class RestMessage {
  /** The key under which it would have been pushed. */
  messageType = string();
  payload = json();
}

export class RestMessagesResponse {
  messages = list(RestMessage, []);
}

/** Fetches the messages that wait for the player. The server hands each out once. */
export class MessagingRestApi extends restApi(
  ServerType.MessagingRest,
  {
    getRestMessages: post('messages', RestMessagesResponse, { inQuery: true }),
  },
  { wrapped: true },
) {}
export { MessagingRestApi as IMessagingRestApi };
