import { inject } from '#core/di/inject';
import type { CollectiblesAlbum } from '#framework/api/album/CollectiblesApi';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { FeatureAssetsReadyControllerBase } from '#framework/assets/FeatureAssetsReadyControllerBase';
import { AlbumVideoType } from '#framework/enums/AlbumVideoType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IGameSettings } from '#framework/services/settings/GameSettings';
import type { ICollectiblesAlbumSettingsController } from '../../common/album/albumServices';

export enum CardLayoutTemplate {
  Common11Pegasus1Group,
  Common9Pegasus1Group,
}

export class AlbumSettings {
  readonly groupsOnPage = 4;
  readonly albumTutorialPages = 3;
  readonly albumTutorialType = 'Album';
  readonly powerItemTutorialType = 'AlbumPowerItems';
  readonly topPanelCapsuleDefaultText = 'Complete to win';
  readonly topPanelCapsuleCompleteText = 'Completed!';
  // These follow from the album's content, once that has been read.
  name = '';
  firstAlbumSetId = 0;
  firstAlbumCardId = 0;
  albumSetsCount = 0;
  cardLayoutTemplates = new Map<CardLayoutTemplate, readonly number[]>();

  constructor(
    readonly currentAlbumId: number,
    readonly albumFeatureType: FeatureType,
    readonly remoteAssetsType: RemoteAssetsType,
  ) {}

  /** The folder of the theme's scenes. */
  get theme() {
    return RemoteAssetsType[this.remoteAssetsType];
  }

  takeContent({ name, sets }: CollectiblesAlbum) {
    this.name = name;
    this.firstAlbumSetId = sets[0]?.id ?? 0;
    this.firstAlbumCardId = sets[0]?.cards[0]?.id ?? 0;
    this.albumSetsCount = sets.length;
    const idsOf = (isLarge: boolean) => sets.filter(({ cards }) => cards.length > 10 === isLarge).map(({ id }) => id);
    this.cardLayoutTemplates
      .set(CardLayoutTemplate.Common11Pegasus1Group, idsOf(true))
      .set(CardLayoutTemplate.Common9Pegasus1Group, idsOf(false));
  }
}

/** The switches choose the album. */
export class AlbumSettingsManager implements ICollectiblesAlbumSettingsController {
  private readonly features = inject(IFeaturesChecker);
  readonly albums = [
    new AlbumSettings(1, FeatureType.VarnicaAscension, RemoteAssetsType.VarnicaAscension),
    new AlbumSettings(2, FeatureType.VudavEzozod, RemoteAssetsType.VudavEzozod),
  ] as const;

  get currentAlbumSettings(): AlbumSettings {
    return this.albums.findLast((album) => this.features.isEnabled(album.albumFeatureType)) ?? this.albums[0];
  }

  get albumFeatureType() {
    return this.currentAlbumSettings.albumFeatureType;
  }

  get albumSetsCount() {
    return this.currentAlbumSettings.albumSetsCount;
  }

  get isAlbumEnabled() {
    return this.features.isEnabledAll([FeatureType.Collectibles, this.albumFeatureType]);
  }
}
export { AlbumSettingsManager as IAlbumSettingsManager };

/** Turns the server's ids into those by which the album's pictures are named, from 0. */
export class AbsoluteIdConverter {
  private readonly settings = inject(AlbumSettingsManager);

  getAbsoluteSetId(setId: number) {
    return setId - this.settings.currentAlbumSettings.firstAlbumSetId;
  }

  getAbsoluteCardId(cardId: number) {
    return cardId - this.settings.currentAlbumSettings.firstAlbumCardId;
  }
}
export { AbsoluteIdConverter as IAbsoluteIdConverter };

export class CollectiblesAssetsChecker extends AssetsCheckerBase {
  private readonly settings = inject(AlbumSettingsManager);

  get neededRemoteAssets() {
    return [this.settings.currentAlbumSettings.remoteAssetsType];
  }
}
export class CollectiblesFeatureAssetsReadyController extends FeatureAssetsReadyControllerBase {}

export class AlbumVideoAvailabilityChecker {
  private readonly gameSettings = inject(IGameSettings);

  isExists(type: AlbumVideoType, albumKey: string, videoName: string) {
    if (type !== AlbumVideoType.GroupCompletionVideo) return true;
    return !!this.gameSettings.collectiblesAlbumVideos.get(albumKey)?.includes(videoName);
  }
}
export { AlbumVideoAvailabilityChecker as IAlbumVideoAvailabilityChecker };
