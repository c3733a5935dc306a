import { isNative } from '../platform/hostSettings';
import { type AssetInfo, AssetType } from './assets/AssetInfo';
import type { IVersionProvider } from './paths';

/** The keys under which pictures go to the page's local image cache. */
export class CacheUtils {
  /** The tags whose pictures are cached; "*" in front means all. */
  static tags: readonly string[] = [];

  static resolveCacheKey(asset: AssetInfo, tag: string, versions?: IVersionProvider): string | undefined {
    // The phone shell has a cache of its own.
    if (isNative() || !this.tagIsDb(tag) || !this.isMediaForDb(asset.type)) return undefined;
    return this.getCacheKey(asset.name, tag, versions?.getVersionByTag(tag) ?? '');
  }

  static tagIsDb(tag: string) {
    return this.tags[0] === '*' || this.tags.includes(tag);
  }

  static isMediaForDb(type: string) {
    return type === AssetType.Image;
  }

  static getCacheKey(name: string, tag: string, version: string) {
    return `${version}/${tag}/${name}`;
  }
}
