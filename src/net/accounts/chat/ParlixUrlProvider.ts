import { Random } from '#core/Random';
import { ChatUrlBuilder } from './ChatUrlBuilder';

export interface ParlixChatSettings {
  /** The chat page. */
  readonly baseUrl: string;
  readonly studioId: string;
  readonly language: string;
  /** The chat service. */
  readonly hostUrl: string;
  readonly webSocketHost: string;
  readonly fileUploadHost: string;
  readonly queryParams?: ReadonlyMap<string, string>;
}

export interface ChatSession {
  readonly userId: string | number;
  readonly sessionId: string;
}

/** The addresses of the chat, which is a web page of its own. */
export class ParlixUrlProvider {
  constructor(private readonly settings: ParlixChatSettings) {}

  getBaseUrlWithQuery(session: ChatSession, extraParameters: ReadonlyMap<string, string> | undefined, pass: string) {
    const { baseUrl, studioId, language, hostUrl, webSocketHost, fileUploadHost, queryParams } = this.settings;
    return new ChatUrlBuilder(baseUrl)
      .withParam('user', String(session.userId))
      .withParam('session', session.sessionId)
      .withParam('pass', pass)
      .withParam('studio', studioId)
      .withParam('locale', language)
      .withParam('host', hostUrl.replace(/^\w+:\/\/|[/?#].*$/g, ''))
      .withParam('webSocketHost', webSocketHost)
      .withParam('fileUploadHost', fileUploadHost)
      .withParamsIfNotNull(queryParams)
      .withParamsIfNotNull(extraParameters)
      .withParam('rnd', String(new Random().nextDouble()))
      .build();
  }

  getIncomingMessageEndpointUrl() {
    return `${this.settings.hostUrl}/parlix/public/unread-messages`;
  }

  getServerConfigEndpointUrl() {
    return `${this.settings.hostUrl}/parlix/public/view-configs`;
  }
}
