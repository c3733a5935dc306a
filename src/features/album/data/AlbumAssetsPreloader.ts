import { inject } from '#core/di/inject';
import { CollectiblesAssetItemGroup as Group } from '#framework/enums/CollectiblesAssetItemGroup';
import { CollectiblesAssetItemType as Type } from '#framework/enums/CollectiblesAssetItemType';
import { CollectiblesAssetItemNames } from '../../common/album/albumServices';
import { IAlbumSettingsManager } from './AlbumSettingsManager';
import { CollectiblesDynamicAssetsProvider } from './CollectiblesDynamicAssetsProvider';

/** Looks up the addresses of the pictures that a screen will need. Each list begins a task when that is asked for. */
export class AlbumAssetsPreloader {
  private readonly assets = inject(CollectiblesDynamicAssetsProvider);
  private readonly settings = inject(IAlbumSettingsManager);

  /** The top panel and the first page of sets. */
  *mainPage() {
    yield this.assets.getAssetItemUrlAsync(Type.TopPanel, Group.Root, CollectiblesAssetItemNames.TOP_PANEL_LOGO);
    yield* this.numbered(Type.BigViews, Group.BigViewSetIcons, 'groupsOnPage');
  }

  *bigViews() {
    const { GROUP_BIG_VIEW_BACKGROUND } = CollectiblesAssetItemNames;
    yield this.assets.getAssetItemUrlAsync(Type.BigViews, Group.BigViewBackgrounds, GROUP_BIG_VIEW_BACKGROUND);
    yield* this.numbered(Type.BigViews, Group.BigViewSetIcons, 'albumSetsCount');
  }

  mainAlbumTutorial() {
    return this.numbered(Type.Tutorial, Group.Root, 'albumTutorialPages');
  }

  *jokerChest() {
    const { SET_PICKER_BACKGROUND } = CollectiblesAssetItemNames;
    yield this.assets.getAssetItemUrlAsync(Type.JokerChest, Group.JokerChestBackground, SET_PICKER_BACKGROUND);
    yield* this.numbered(Type.JokerChest, Group.JokerChestSetIcons, 'albumSetsCount');
  }

  private *numbered(type: Type, group: Group, bound: 'albumSetsCount' | 'albumTutorialPages' | 'groupsOnPage') {
    for (let index = 0; index < this.settings.currentAlbumSettings[bound]; index++) {
      yield this.assets.getAssetItemUrlAsync(type, group, String(index));
    }
  }
}
