import { service } from '#core/di/service';
import type { HttpClient } from './HttpClient';
import type { HttpMethod } from './HttpRequest';

export interface ConfiguratorSettings {
  /** The client's time-out is replaced by `timeout`. */
  readonly useTimeout: boolean;
  readonly timeout: number;
  readonly httpMethod: HttpMethod;
  readonly headers: Readonly<Record<string, string>>;
  /** The request does not name the player. */
  readonly isSessionLess?: boolean;
}

/** Sets a client up for one request. */
export interface IHttpClientConfigurator {
  configure(client: HttpClient, settings: ConfiguratorSettings): void;
}
export const IHttpClientConfigurator = service<IHttpClientConfigurator>('IHttpClientConfigurator');
