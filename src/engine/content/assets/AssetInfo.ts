import { ManifestJson } from './ManifestJson';

export const AssetType = {
  Image: 'image',
  Pvr: 'pvr',
  Video: 'video',
  Sound: 'sound',
  Music: 'music',
  Font: 'font',
  Text: 'text',
  Bytes: 'bytes',
} as const;

/** An entry of a manifest: one asset with the files that exist for it. */
export class AssetInfo {
  name = '';
  type = '';
  /** The plain variant. */
  url: string | undefined;
  /** Files by variant: a MIME type, or the format of a font. */
  urls: Map<string, string> | undefined;
  size = 0;
  sizes: Map<string, number> | undefined;
  basePath: string | undefined;
  alpha: unknown;
  mimeType: string | undefined;

  read(entry: unknown) {
    const json = ManifestJson.of(entry);
    this.name = json.text('name') ?? '';
    this.type = json.text('type') ?? '';
    this.url = json.text('url');
    this.urls = json.texts('urls');
    this.size = json.number('size') ?? 0;
    this.sizes = json.map('sizes', (sizes, key) => sizes.number(key));
    this.basePath = json.text('basePath');
    this.alpha = json.values.alpha;
    this.mimeType = json.text('mimeType');
  }

  clone(): this {
    const copy = this.createAsset();
    this.copyProperties(copy);
    return copy;
  }

  protected createAsset(): this {
    return new (this.constructor as new () => this)();
  }

  protected copyProperties(copy: this) {
    for (const key of Object.keys(this) as (keyof this)[]) {
      const value = this[key];
      copy[key] = value instanceof Map ? (new Map(value) as typeof value) : value;
    }
  }
}

export class ImageAssetInfo extends AssetInfo {
  webp: string | undefined;
  size_webp = 0;
  /** A JPEG that carries its alpha channel in the same file. */
  merged_jpeg: string | undefined;
  size_merged_jpeg = 0;
  /** Compressed textures by MIME type. */
  compressed: Map<string, string> | undefined;

  override read(entry: unknown) {
    const json = ManifestJson.of(entry);
    super.read(json);
    this.webp = json.text('webp');
    this.size_webp = json.number('size_webp') ?? 0;
    this.merged_jpeg = json.text('merged_jpeg');
    this.size_merged_jpeg = json.number('size_merged_jpeg') ?? 0;
    this.compressed = json.texts('compressed');
  }
}

/** An entry that may be one of an image. */
export type ImageAsset = AssetInfo & Partial<Pick<ImageAssetInfo, 'webp' | 'size_webp' | 'compressed'>>;

export class PVRImageAssetInfo extends AssetInfo {}

export class VideoAssetInfo extends AssetInfo {
  frameRate = 0;
  /** 0: the clip's own size. */
  frameWidth = 0;
  frameHeight = 0;
  /** Colour and alpha stand side by side in each frame. */
  videoAlpha = false;
  firstFrame: string | undefined;
  /** Each video variant has its pictures by MIME type. */
  firstFrames: Map<string, Map<string, string>> | undefined;
  /** False: every user of the clip gets a copy of its own. */
  shared = true;

  override read(entry: unknown) {
    const json = ManifestJson.of(entry);
    super.read(json);
    this.frameRate = json.number('frameRate') ?? 0;
    this.frameWidth = Math.trunc(json.number('frameWidth') ?? 0);
    this.frameHeight = Math.trunc(json.number('frameHeight') ?? 0);
    this.videoAlpha = json.flag('videoAlpha') ?? false;
    this.firstFrame = json.text('firstFrame');
    this.firstFrames = json.map('firstFrames', (frames, key) => frames.texts(key));
    this.shared = json.flag('shared') ?? true;
  }
}
