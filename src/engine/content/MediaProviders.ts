import type { Service } from '#core/di/service';

/** The host's decoders and players, each under the token of its interface. */
export abstract class MediaProviders {
  getProvider<T>(type: Service<T>): T | undefined {
    return this.getproviderByType(type);
  }

  abstract addProvider<T>(type: Service<T>, provider: T): void;
  protected abstract getproviderByType<T>(type: Service<T>): T | undefined;
}

export class DefaultMediaProviders extends MediaProviders {
  private readonly providers = new Map<object, unknown>();

  addProvider<T>(type: Service<T>, provider: T) {
    this.providers.set(type, provider);
  }

  protected getproviderByType<T>(type: Service<T>) {
    return this.providers.get(type) as T | undefined;
  }
}
