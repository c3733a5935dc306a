import { type AssetInfo, AssetType } from '../../content/assets/AssetInfo';
import type { IPathResolver } from '../../content/paths';
import { StreamResolver } from '../../content/resolvers/StreamResolver';
import { VideoFormatTypeTools } from './mediaFormats';

// prettier-ignore
const handlers = [
  'oncanplay', 'onended', 'onerror', 'onloadeddata', 'onloadedmetadata', 'onpause', 'onplay', 'onplaying', 'onseeked',
  'onstalled', 'onsuspend', 'ontimeupdate',
] as const;

export class MediaResolverHelper {
  /** Offers the element all files of an asset; it takes the first that it can play. */
  static generateSourceElements(element: HTMLMediaElement, asset: AssetInfo, pathResolver?: IPathResolver) {
    const addSource = (file: string, type?: string) => {
      const source = document.createElement('source');
      source.src = this.getUrlFullPath(asset, file, pathResolver);
      if (type) source.type = type;
      element.appendChild(source);
    };
    for (const [key, file] of asset.urls ?? []) addSource(file, this.getAssetMimeType(key, asset));
    if (asset.urls && asset.type === AssetType.Video) element.setAttribute('crossorigin', 'anonymous');
    if (!asset.urls && asset.url) addSource(asset.url);
  }

  static getUrlFullPath(asset: AssetInfo, file: string, pathResolver?: IPathResolver) {
    const path = StreamResolver.pathJoin(asset.basePath, file);
    return pathResolver?.resolvePath(path) ?? path;
  }

  static getAssetMimeType(key: string, { type }: AssetInfo) {
    return type === AssetType.Video ? VideoFormatTypeTools.toMimeType(key) : key;
  }

  /** A page has few players, and an element gives its own back only when it is loaded without a source. */
  static cleanupMediaElement(element: HTMLMediaElement) {
    for (const handler of handlers) element[handler] = null;
    element.pause();
    element.removeAttribute?.('src');
    element.replaceChildren?.();
    element.load();
  }
}
