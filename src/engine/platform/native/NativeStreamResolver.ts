import { type AssetInfo, AssetType, type ImageAsset } from '../../content/assets/AssetInfo';
import { Loader } from '../../content/loaders/Loader';
import { LoaderStreamResolver } from '../../content/resolvers/StreamResolver';
import { AudioFormatType, VideoFormatType } from '../web/mediaFormats';
import { NativeResourceType, nativeShell } from './nativeShell';
import { NativeStream } from './NativeStream';

const resourceTypes = new Map<string, NativeResourceType>([
  [AssetType.Image, NativeResourceType.Image],
  [AssetType.Sound, NativeResourceType.Sound],
  [AssetType.Music, NativeResourceType.Sound],
  [AssetType.Video, NativeResourceType.Video],
  [AssetType.Text, NativeResourceType.Text],
  [AssetType.Font, NativeResourceType.Font],
]);
/** The variants that the shell takes, the best first. Their streams carry the asset. */
const variants = new Map<NativeResourceType, readonly string[]>([
  [NativeResourceType.Sound, [AudioFormatType.OGG, AudioFormatType.MP3]],
  [NativeResourceType.Video, [VideoFormatType.MERGED_WEBM, VideoFormatType.MP4]],
  [NativeResourceType.Font, ['ttf']],
]);

const typeOf = (asset: AssetInfo) => resourceTypes.get(asset.type) ?? NativeResourceType.Other;

/** Has the shell download a file into its cache. */
export class NativeLoader extends Loader<NativeStream> {
  protected override retries = 2;

  constructor(
    url: string,
    readonly asset: AssetInfo,
    readonly type = typeOf(asset),
  ) {
    super(url);
  }

  protected performLoad() {
    const { url, type } = this;
    nativeShell().preloadResource(url, type, (status) => {
      if (status === 200) this.completeWith(new NativeStream(url, type, variants.has(type) ? this.asset : undefined));
      else this.performFailWithStatus(status);
    });
  }
}

export class NativeStreamResolver extends LoaderStreamResolver<NativeStream> {
  constructor(asset: AssetInfo) {
    super(asset, chooseFile(asset));
  }

  protected createLoader() {
    return new NativeLoader(this.url, this.asset);
  }

  protected createStream(stream: NativeStream) {
    return stream;
  }
}

function chooseFile(asset: ImageAsset): string | undefined {
  if (asset.webp && nativeShell().isWebpSupported) return asset.webp;
  const variant = variants.get(typeOf(asset))?.find((key) => asset.urls?.has(key));
  return variant ? asset.urls!.get(variant) : asset.url;
}
