import { inject } from '#core/di/inject';
import type { HttpClient } from './HttpClient';
import type { ConfiguratorSettings, IHttpClientConfigurator } from './IHttpClientConfigurator';
import { IUserAgentProvider } from './IUserAgentProvider';

export class CacheControlHttpClientConfigurator implements IHttpClientConfigurator {
  configure(client: HttpClient, { useTimeout, timeout, headers }: ConfiguratorSettings) {
    if (useTimeout) client.timeout = timeout;
    client.defaultRequestHeaders.clear(); // a client that is used again must not send the former session
    for (const [name, value] of Object.entries(headers)) client.defaultRequestHeaders.add(name, value);
  }
}

/** Adds nothing on the web, where the browser names the user agent itself. */
export class UserAgentHttpClientConfigurator extends CacheControlHttpClientConfigurator {
  protected readonly userAgentProvider = inject.optional(IUserAgentProvider);
}
