import { NotImplementedException, NotSupportedException } from '#core/errors';
import { Signal } from '#core/signals/Signal';

/** A page cannot choose its proxy: ask `isProxySupported` first. */
export class WebProxySettings {
  readonly proxyChanged = new Signal();
  readonly isProxySupported = false;

  get isSystemProxy(): boolean {
    throw new NotImplementedException('A page cannot tell its proxy');
  }

  useProxy(_settings: unknown) {
    refuse();
  }

  useSystemProxy() {
    refuse();
  }

  configure(_settings: unknown) {
    refuse();
  }

  fireProxyChanged() {
    this.proxyChanged.emit();
  }
}

function refuse(): never {
  throw new NotSupportedException('A page cannot choose its proxy');
}
