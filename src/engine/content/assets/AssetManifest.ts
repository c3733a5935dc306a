import { messageOf } from '#core/errors';
import { ContentException } from '../ContentException';
import { AssetInfo, AssetType, ImageAssetInfo, PVRImageAssetInfo, VideoAssetInfo } from './AssetInfo';
import { ManifestJson } from './ManifestJson';

/** Deeper than any real tree, and far from the end of the stack. */
const maxPackDepth = 32;

/** What a folder holds besides its scene package. */
export class AssetManifest {
  static readonly fileName = 'package-html5.json';

  packName: string | undefined;
  assets: Map<string, AssetInfo> | undefined;
  subPacks: Map<string, AssetManifest> | undefined;
  /** The bytes of the scene package. */
  sizeWBip = 0;
  /** Its files are downloaded when they are first asked for, not with the folder. */
  lazy = false;

  read(manifest: unknown, depth = 0) {
    const json = ManifestJson.of(manifest);
    if (depth > maxPackDepth) json.fail('subPacks', 'is nested too deeply');
    this.packName = json.text('packName');
    const assets = json.list('assets')?.map((entry) => AssetInfoFactory.createInfo(entry));
    this.assets = assets && new Map(assets.map((asset) => [asset.name, asset]));
    const packs = json.list('subPacks')?.map((entry) => AssetInfoFactory.createManifest(entry, undefined, depth + 1));
    this.subPacks = packs && new Map(packs.map((pack) => [pack.packName ?? '', pack]));
    this.sizeWBip = (json.object('sizeInfo')?.number('sizeWBip') ?? 0) | 0;
    this.lazy = json.flag('lazy') ?? false;
  }
}

/** Decides in the application which folders are lazy, whatever their manifests say. */
export interface ILazyConfig {
  readonly useConfig: boolean;
  checkLazy(path: string | undefined, json: unknown): boolean;
}

export class AssetInfoFactory {
  private static lazyConfig: ILazyConfig | undefined;

  static setLazyConfig(config: ILazyConfig | undefined) {
    this.lazyConfig = config;
  }

  static createInfoFromType(type: string | undefined): AssetInfo {
    if (type === AssetType.Image) return new ImageAssetInfo();
    if (type === AssetType.Pvr) return new PVRImageAssetInfo();
    return type === AssetType.Video ? new VideoAssetInfo() : new AssetInfo();
  }

  static createInfo(entry: unknown): AssetInfo {
    const json = ManifestJson.of(entry);
    const info = this.createInfoFromType(json.text('type'));
    info.read(json);
    return info;
  }

  /** A failure names the file and the place in it. */
  static parseManifest(text: string, fileName: string, path?: string): AssetManifest {
    try {
      return this.createManifest(JSON.parse(text), path);
    } catch (error) {
      throw new ContentException(`${fileName}, ${messageOf(error)}`, { cause: error });
    }
  }

  static createManifest(source: unknown, path?: string, depth = 0): AssetManifest {
    const json = ManifestJson.of(source);
    const manifest = new AssetManifest();
    manifest.read(json, depth);
    if (this.lazyConfig?.useConfig) manifest.lazy = this.lazyConfig.checkLazy(path, json.values);
    return manifest;
  }
}
