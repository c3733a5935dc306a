import { Signal } from '#core/signals/Signal';
import { type DeepLinkItem, DeepLinkManager } from './DeepLinkManager';
import type { IDeepLinkHandler } from './IDeepLinkHandler';
import { WebDeepLinkProvider } from './WebDeepLinkProvider';

export class DeepLinkHandler implements IDeepLinkHandler {
  readonly linkHandled = new Signal<[item: DeepLinkItem]>();
  private readonly provider = new WebDeepLinkProvider(this);

  handle() {
    const link = this.provider.getDeepLinkUri();
    if (link) this.linkHandled.emit(new DeepLinkManager(link).linkItem);
  }
}
