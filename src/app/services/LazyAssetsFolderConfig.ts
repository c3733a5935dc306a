import { ScreenResolution } from '#core/host/ScreenResolution';
import { AssetInfoFactory, type ILazyConfig } from '#engine/content/assets/AssetManifest';

export interface LazyFolderNode {
  readonly name: string;
  readonly lazy: boolean;
  readonly childNodes?: readonly LazyFolderNode[];
}

/** Says which asset folders load only when they are needed: the deepest folder that the tree names decides. */
export class LazyAssetsFolderConfig implements ILazyConfig {
  readonly useConfig = true;

  constructor(private readonly root: LazyFolderNode = { name: 'assets', lazy: false }) {
    AssetInfoFactory.setLazyConfig(this);
  }

  dispose() {
    AssetInfoFactory.setLazyConfig(undefined);
  }

  checkLazy(path: string | undefined): boolean {
    const segments = path?.split('/') ?? [];
    const heightPlace = segments.indexOf(String(ScreenResolution.HEIGHT));
    if (segments.length < 3 || heightPlace < 0) return false;
    segments.splice(heightPlace, 1);
    let node = this.root;
    for (const segment of segments.slice(1)) {
      const child = node.childNodes?.find(({ name }) => name === segment);
      if (!child) break;
      node = child;
    }
    return node.lazy;
  }
}
