import { inject } from '#core/di/inject';
import { FacebookSettings } from './FacebookSettings';

/** Tells where the network's graph answers requests that do not go through its script. */
export class OpenGraphConfig {
  private readonly settings = inject(FacebookSettings);

  addressOf(path: string): string {
    return ['https://graph.facebook.com', this.settings.apiVersion, path].filter(Boolean).join('/');
  }
}
