import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import { runAndForget } from '#core/tasks/tasks';
import type { IDeepLinkHandler } from './IDeepLinkHandler';

/** A phone may know its link only later. */
type HostLink = string | Promise<string | undefined> | undefined;

export class WebDeepLinkProvider {
  private readonly host = inject(ExternalApi);
  private uri: string | undefined;

  constructor(private readonly deepLinkHandler: IDeepLinkHandler) {}

  /** Empty while there is none. A late answer is kept, and the handling runs again to find it. */
  getDeepLinkUri(): string {
    const uri = this.uri ?? this.host.tryCall<HostLink>('getLink', [], undefined) ?? '';
    this.uri = undefined;
    if (typeof uri === 'string') return uri;
    runAndForget(this.handleLaterAsync(uri), this, 'Could not get the deep link');
    return '';
  }

  private async handleLaterAsync(answer: Promise<string | undefined>) {
    this.uri = (await answer) || undefined;
    if (this.uri) this.deepLinkHandler.handle();
  }
}
