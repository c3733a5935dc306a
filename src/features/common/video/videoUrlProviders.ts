import { inject } from '#core/di/inject';
import { IUriResolver } from '#framework/api/pipeline/IUriResolver';
import { IDynamicAssetsVideoUrlProvider } from '#framework/assets/dynamic/DynamicAssetsVideoUrlProvider';

/** Makes the base of a provider of a feature's video, from the address that the resolver has for it. */
export function defaultVideoUrlProvider(
  addressOf: (resolver: IUriResolver) => string,
): new () => { getVideoUrl(): Promise<string> } {
  return class {
    private readonly videos = inject(IDynamicAssetsVideoUrlProvider);
    private readonly uriResolver = inject(IUriResolver);

    getVideoUrl() {
      return this.videos.getVideoUrlWithDefaultAsync('', '', addressOf(this.uriResolver));
    }
  };
}

/** Finds a video by its path below the remote assets. */
export class RemoteVideoUrlProvider {
  private readonly videos = inject(IDynamicAssetsVideoUrlProvider);
  private readonly uriResolver = inject(IUriResolver);

  getVideoUrl(path: string): Promise<string> {
    return this.videos.getVideoUrlWithDefaultAsync('', '', this.uriResolver.getRemoteAssetsBaseAddress() + path);
  }
}
