import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SoundNode } from '#engine/nodes/media/SoundNode';
import type { SpriteNode } from '#engine/nodes/sprites/SpriteNode';
import { AssetKeysFallback } from './AssetKeysFallback';
import type { CachedSoundFactory } from './CachedSoundFactory';
import type { AssetKey, IDynamicAssetsService } from './DynamicAssetsService';

/** Loads something from the dynamic assets, and puts it into a control when that is there. */
export abstract class DynamicAssetProcessorBase<TUiControl> {
  protected assetKey: AssetKey = '';
  protected fallbackAssetKey: AssetKey = '';
  protected assetType = '';
  protected itemGroup = '';
  protected assetName = '';

  constructor(protected readonly assetsService: IDynamicAssetsService) {}

  setAssetsServiceDetails(
    assetKey: AssetKey,
    fallbackAssetKey: AssetKey,
    assetType: string,
    itemGroup: string,
    assetName: string,
  ) {
    Object.assign(this, { assetKey, fallbackAssetKey, assetType, itemGroup, assetName });
  }

  abstract processAsync(token?: CancellationToken): Promise<void>;
  abstract postProcess(control: TUiControl): void;
  /** In place of `postProcess`, when no control will come. */
  discard() {}

  protected fetchAsync<T>(fetch: (key: AssetKey) => Promise<T>, token?: CancellationToken) {
    return AssetKeysFallback.tryForAssetKeysAsync(fetch, [this.assetKey, this.fallbackAssetKey], token);
  }

  protected fetchSpriteAsync(name: string, token?: CancellationToken) {
    const { assetsService, assetType, itemGroup } = this;
    return this.fetchAsync(
      (key) => assetsService.getAssetSpriteItemAsync(key, assetType, itemGroup, name, token),
      token,
    );
  }
}

export class DynamicAssetImageProcessor<TUiControl> extends DynamicAssetProcessorBase<TUiControl> {
  private image: SpriteNode | undefined;

  constructor(
    assetsService: IDynamicAssetsService,
    private readonly postProcessAction: (control: TUiControl, image: SpriteNode | undefined) => void,
  ) {
    super(assetsService);
  }

  async processAsync(token?: CancellationToken) {
    this.image = await this.fetchSpriteAsync(this.assetName, token);
  }

  postProcess(control: TUiControl) {
    this.postProcessAction(control, this.image);
  }

  override discard() {
    this.image?.dispose();
  }
}

/** For numbered pictures: "{0}" in the name takes each index. */
export class DynamicAssetImageListProcessor<TUiControl> extends DynamicAssetProcessorBase<TUiControl> {
  private readonly images = new Map<number, SpriteNode | undefined>();

  constructor(
    assetsService: IDynamicAssetsService,
    private readonly startIndex: number,
    private readonly count: number,
    private readonly imageSetter: (control: TUiControl, images: ReadonlyMap<number, SpriteNode | undefined>) => void,
  ) {
    super(assetsService);
  }

  async processAsync(token?: CancellationToken) {
    for (let index = this.startIndex; index < this.startIndex + this.count; index++) {
      const image = await this.fetchSpriteAsync(this.assetName.replaceAll('{0}', String(index)), token);
      if (token?.isCancellationRequested) return image?.dispose();
      this.images.set(index, image);
    }
  }

  postProcess(control: TUiControl) {
    this.imageSetter(control, this.images);
  }

  override discard() {
    for (const image of this.images.values()) image?.dispose();
  }
}

/** Takes a field as it stands. */
export class DynamicAssetTextProcessor<TUiControl> extends DynamicAssetProcessorBase<TUiControl> {
  private text: string | undefined;

  constructor(
    assetsService: IDynamicAssetsService,
    private readonly textSetter: (control: TUiControl, text: string | undefined) => void,
  ) {
    super(assetsService);
  }

  async processAsync(token?: CancellationToken) {
    const { assetsService, assetType, itemGroup, assetName } = this;
    this.text = await this.fetchAsync(
      (key) => assetsService.getJsonItemAsync(key, assetType, itemGroup, assetName, token),
      token,
    );
  }

  postProcess(control: TUiControl) {
    this.textSetter(control, this.text);
  }
}

/** For a sound, which is an item of its own: only the asset name counts. */
export class DynamicAssetSoundProcessor<TUiControl> extends DynamicAssetProcessorBase<TUiControl> {
  private sound: SoundNode | undefined;

  constructor(
    assetsService: IDynamicAssetsService,
    private readonly sounds: CachedSoundFactory,
    private readonly soundSetter: (control: TUiControl, sound: SoundNode | undefined) => void,
  ) {
    super(assetsService);
  }

  async processAsync(token?: CancellationToken) {
    const { assetsService, assetName, sounds } = this;
    const fetch = async (key: AssetKey) =>
      sounds.createSoundAsync(await assetsService.getAssetItemSoundUrlAsync(key, assetName, token), token);
    this.sound = await this.fetchAsync(fetch, token);
  }

  postProcess(control: TUiControl) {
    this.soundSetter(control, this.sound);
  }

  override discard() {
    this.sound?.dispose();
  }
}
