import { Module, type ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { Game } from '#engine/scene/Game';
import { type IAlbumExtraPage, IStarStoreModelProvider, IStarStorePage } from '../albumHooks';
import { IAlbumSettingsManager } from '../data/AlbumSettingsManager';
import { StarStoreModelProvider, StarStoreErrorsEventStream } from './StarStoreModelProvider';

class StarStorePage implements IAlbumExtraPage {
  readonly isAvailable = true;
  private readonly game = inject(Game);
  private readonly settings = inject(IAlbumSettingsManager);

  /** The art of the page comes together with its script. */
  async loadPageAsync() {
    const folders = [
      `${this.settings.currentAlbumSettings.theme}/StarStore`,
      'UnifiedBenefitIcons/CommonIconsStandard',
    ];
    this.game.contentManagerResolver.fetchAhead(folders);
    return (await import('./starStorePage')).StarStorePageController;
  }

  async loadInfoPopupAsync() {
    return (await import('./starStorePage')).StarShopInfoPopupController;
  }
}

export class StarStoreServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StarStoreModelProvider).asSelf().as(IStarStoreModelProvider).singleInstance();
    builder.registerType(StarStoreErrorsEventStream).singleInstance();
    builder.registerType(StarStorePage).as(IStarStorePage).singleInstance();
  }
}
