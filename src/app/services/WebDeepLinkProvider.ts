import { ExternalApi } from '../../core/host/ExternalApi';
import { runAndForget } from '../../core/tasks/tasks';

/** The addresses with which the host opens the client; a phone may know its one only later. */
export type DeepLinkSource = () => string | Promise<string | undefined> | undefined;

export class WebDeepLinkProvider {
  private uri: string | undefined;

  constructor(
    /** Runs the handling of links, which asks for the address. */
    private readonly deepLinkHandler: { handle(): unknown },
    private readonly source: DeepLinkSource = () => ExternalApi.instance.tryCall('getLink', [], undefined),
  ) {}

  /** Empty while there is none. A late answer is kept, and the handling runs again to find it. */
  getDeepLinkUri(): string {
    const uri = this.uri ?? this.source() ?? '';
    this.uri = undefined;
    if (typeof uri === 'string') return uri;
    runAndForget(this.handleLaterAsync(uri), this, 'Could not get the deep link');
    return '';
  }

  private async handleLaterAsync(answer: Promise<string | undefined>) {
    this.uri = (await answer) || undefined;
    if (this.uri) await this.deepLinkHandler.handle();
  }
}
