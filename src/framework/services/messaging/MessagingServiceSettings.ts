import { MessagingClientSettings } from '#net/realtime/messaging/MessagingClientSettings';

export class MessagingServiceSettings {
  constructor(
    readonly clientSettings = new MessagingClientSettings('/queue/messaging'),
    /** The connection stays while the application is in the background. */
    readonly persistentConnection = false,
  ) {}
}
