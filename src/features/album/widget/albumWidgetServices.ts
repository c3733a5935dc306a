import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { CollectiblesTriggerType } from '#framework/enums/CollectiblesTriggerType';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { type AlbumWidgetUpdateChestEvent, ChestMessage } from '../albumEvents';
import { type CollectedCardInfo, countCards } from '../data/albumModels';
import { IChestFullInfoProvider, IStarConverterDataProvider } from '../data/albumServices';
import { CollectiblesDataProvider } from '../data/CollectiblesDataProvider';
import { ChestImageType, CollectiblesDynamicAssetsProvider } from '../data/CollectiblesDynamicAssetsProvider';

export class AlbumWidgetChestInfo {
  constructor(
    readonly chestImageUrl = '',
    readonly chestName = '',
    readonly triggerType = CollectiblesTriggerType.Unknown,
  ) {}
}

export interface AlbumWidgetData {
  readonly chestImages: ReadonlyMap<ChestImageType, string>;
  readonly collectedCardsAmount: number;
  readonly totalCardsAmount: number;
  readonly chestInfo: AlbumWidgetChestInfo;
  readonly chest: ChestMessage;
  readonly cards: readonly CollectedCardInfo[];
}

/** Gathers what the widget shows: the latest chest and the progress of the album. */
export class AlbumContentProvider {
  private readonly data = inject(CollectiblesDataProvider);
  private readonly chests = inject(IChestFullInfoProvider);
  private readonly converter = inject(IStarConverterDataProvider);
  private readonly assets = inject(CollectiblesDynamicAssetsProvider);

  async getChestHistoryAsync(token: CancellationToken, isForced = false) {
    if (isForced) this.data.outdate();
    const [latest] = (await this.converter.getHistoryAsync()).chestsHistory;
    return this.describeAsync(new ChestMessage(latest?.packageId ?? -1, latest?.receivedCardIds ?? [], []), token);
  }

  async getRecentChestAsync({ chest }: AlbumWidgetUpdateChestEvent, token: CancellationToken) {
    const data = await this.describeAsync(chest, token);
    return data.cards.length ? data : undefined;
  }

  private async describeAsync(chest: ChestMessage, token: CancellationToken): Promise<AlbumWidgetData> {
    const { chestInfo, collectedCardsInfo: cards } = await this.chests.getChestFullInfoAsync(chest);
    const [open = '', closed = '', sets] = await whenAll([
      this.assets.getChestOpenedIconAsync(chestInfo.typeId),
      this.assets.getChestClosedIconAsync(chestInfo.typeId),
      this.data.getGroupCollectedStates(this.data.currentAlbumId, false),
    ]);
    token.throwIfCancellationRequested();
    const { collected, total } = countCards(sets);
    return {
      chestImages: new Map([
        [ChestImageType.Open, open],
        [ChestImageType.Closed, closed],
      ]),
      collectedCardsAmount: collected,
      totalCardsAmount: total,
      chestInfo: new AlbumWidgetChestInfo(closed, chestInfo.name, chest.triggerType),
      chest,
      cards,
    };
  }
}
export { AlbumContentProvider as IAlbumContentProvider };

export class AlbumWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Album, {
  all: [FeatureType.Collectibles],
  any: [FeatureType.VarnicaAscension, FeatureType.VudavEzozod],
}) {}
export class AlbumWidgetFactory extends widgetFactory(
  AlbumWidgetEnabledChecker,
  async () => (await import('./AlbumWidgetController')).AlbumWidgetController,
) {}
