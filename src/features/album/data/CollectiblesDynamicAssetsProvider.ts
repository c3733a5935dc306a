import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { featureArt, optional, texts } from '#framework/assets/FeatureArt';
import { ImageCache } from '#framework/assets/images/ImageCache';
import { CollectiblesAssetItemGroup as Group } from '#framework/enums/CollectiblesAssetItemGroup';
import { CollectiblesAssetItemType as Type } from '#framework/enums/CollectiblesAssetItemType';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { LuckyItemAssetsImages } from '#framework/enums/LuckyItemAssetsImages';
import type { ICollectiblesDynamicAssetsProvider } from '../../common/album/albumServices';
import { FeatureAssetItemException } from '../../common/art/FeatureAssetItemException';
import { IAbsoluteIdConverter, IAlbumSettingsManager } from './AlbumSettingsManager';

export class CollectiblesAssetItemException extends FeatureAssetItemException {
  constructor(type: Type, group: Group, name: string, message: string) {
    super(Type[type], Group[group], name, message);
  }
}

export enum ChestImageType {
  Open,
  Closed,
}

/** The pictures of the current album. Each user gets its own, and disposing it lets go of what it has shown. */
export class CollectiblesDynamicAssetsProvider
  extends featureArt(
    { key: DynamicAssetKey.Collectibles },
    { getItemsAsync: optional(texts((name: string) => `Art_${name}`)) },
  )
  implements ICollectiblesDynamicAssetsProvider
{
  private readonly settings = inject(IAlbumSettingsManager);
  private readonly ids = inject(IAbsoluteIdConverter);
  private readonly imageCache = inject(ImageCache);
  private readonly shownUrls = new Set<string>();
  private readonly lists = new Map<string, ReadonlyMap<string, string>>();

  getAssetItemUrlAsync(type: Type, group: Group, name: string) {
    return this.findAsync(`${Type[type]}_${Group[group]}`, name);
  }

  async setAssetImageItemAsync(type: Type, group: Group, name: string, holder: ContainerNode, isRequired = false) {
    const url = await this.getAssetItemUrlAsync(type, group, name);
    if (url) this.shownUrls.add(url);
    const isShown = !!url && (await this.tryLoadImageAsync(url, holder));
    if (!isShown && isRequired) {
      throw new CollectiblesAssetItemException(type, group, name, `The album has no picture ${name}`);
    }
    return isShown;
  }

  setCardImageAsync(cardId: number, holder: ContainerNode) {
    return this.setAssetImageItemAsync(Type.Cards, Group.Root, String(this.ids.getAbsoluteCardId(cardId)), holder);
  }

  setSetIconAsync(setId: number, holder: ContainerNode) {
    return this.setAssetImageItemAsync(
      Type.BigViews,
      Group.BigViewSetIcons,
      String(this.ids.getAbsoluteSetId(setId)),
      holder,
    );
  }

  getChestOpenedIconAsync(typeId: number) {
    return this.findAsync('Chests', `opened${typeId}`);
  }

  getChestClosedIconAsync(typeId: number) {
    return this.findAsync('Chests', `closed${typeId}`);
  }

  getCollectiblesSidePanelBackgroundAsync() {
    return this.findAsync('Chests', 'sidePanelBackground');
  }

  getLuckyItemImageAsync(image: LuckyItemAssetsImages) {
    return this.findAsync('LuckyItem', LuckyItemAssetsImages[image]);
  }

  /** Reads the table of the cards' pictures, so that the first card need not wait for it. */
  async prepareCollectiblesDynamicAssetsAsync() {
    await this.getAssetItemUrlAsync(Type.Cards, Group.Root, '0');
  }

  async prepareChestIconsDynamicAssetsAsync() {
    await this.getChestClosedIconAsync(0);
  }

  /** An album has hundreds of pictures, which would crowd everything else out of the cache of recent ones. */
  override dispose() {
    for (const url of this.shownUrls) {
      const sheet = this.imageCache.find(url);
      if (sheet) this.imageCache.forget(sheet);
    }
    super.dispose();
  }

  protected override async assetKeyAsync(key: DynamicAssetKey) {
    return key + this.settings.currentAlbumSettings.currentAlbumId;
  }

  private async findAsync(list: string, name: string) {
    const id = `${this.settings.currentAlbumSettings.currentAlbumId}/${list}`;
    const items = this.lists.get(id) ?? (await this.getItemsAsync(list));
    if (items) this.lists.set(id, items);
    return items?.get(name);
  }
}
