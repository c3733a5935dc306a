import { StageParams } from '#app/stages/params/StageParams';
import type { CollectiblesSetInfo } from '#framework/api/album/albumRecords';
import { type CardPackageTypeInfo, CardType, type CollectiblesCard } from '#framework/api/album/CollectiblesApi';
import { AlbumButtonBadge } from '#framework/enums/AlbumButtonBadge';
import { CollectiblesTriggerType } from '#framework/enums/CollectiblesTriggerType';
import { CollectibleType } from '#framework/enums/CollectibleType';
import { JokerChestType } from '#framework/enums/JokerChestType';
import { AlbumPage } from '../../common/album/albumMessages';

export const CollectiblesConstants = {
  VIDEO_FILE_EXTENSION: '.mp4',
  MAX_CARD_ITEMS_PER_SCROLL: 4,
  DEFAULT_PACKAGE_NAME: 'Single card',
  DEFAULT_TYPE_ID: 0,
  ACE: 'ACE',
  PEGASUS: 'PEGASUS',
  POWER_ITEM: 'POWER_ITEM',
} as const;

/** What the player has of one set. */
export interface CollectiblesGroupInfo {
  readonly collectedCardCount: number;
  readonly name: string;
  readonly id: number;
  readonly isGroupCollected: boolean;
  readonly imageUrl: string;
  readonly description: string;
  readonly titleVideoUrl: string;
  readonly newCardsCount: number;
  readonly totalCardCount: number;
  readonly groupId: number;
}
/** What the popup of a completed set shows. */
export class AlbumSetCompletedArgs {
  constructor(
    readonly completedSet: CollectiblesSetInfo,
    readonly collectedSetsCount = 0,
    readonly collectiblesGroupInfos: readonly CollectiblesGroupInfo[] = [],
  ) {}
}
export class CollectiblesSetsGroupInfo {
  constructor(
    readonly groupId = 0,
    readonly setsAmount = 0,
    readonly isCollected = false,
  ) {}
}
export const countCards = (sets: readonly CollectiblesGroupInfo[]) => ({
  collected: sets.reduce((sum, set) => sum + set.collectedCardCount, 0),
  total: sets.reduce((sum, set) => sum + set.totalCardCount, 0),
});

/** A card as a chest or a popup shows it. */
export class CollectedCardInfo {
  readonly cardId: number;
  readonly cardName: string;
  readonly rareness: number;
  readonly cardSubType: string;
  readonly cardType: CardType;

  constructor(
    card: CollectiblesCard,
    readonly setId: number,
    public isNew: boolean,
    readonly timeStamp: number,
    readonly count: number,
  ) {
    this.cardId = card.id;
    this.cardName = card.name;
    this.rareness = card.rareness;
    this.cardSubType = card.cardSubType;
    this.cardType = card.cardType;
  }
}
/** A card of a set's page, which the player may still lack. */
export class UserSetCardInfo extends CollectedCardInfo {
  constructor(
    card: CollectiblesCard,
    setId: number,
    isNew: boolean,
    timeStamp: number,
    count: number,
    readonly isCollected: boolean,
  ) {
    super(card, setId, isNew, timeStamp, count);
  }
}

const hasSubType = ({ cardSubType }: CollectedCardInfo, ...subTypes: string[]) =>
  subTypes.includes(cardSubType.toUpperCase());
export const CollectedCardInfoExtensions = {
  isAceCard: (card: CollectedCardInfo) => hasSubType(card, CollectiblesConstants.ACE, CollectiblesConstants.PEGASUS),
  isCoinsCard: (card: CollectedCardInfo) => card.cardType === CardType.Coins,
  isPowerItemCard: (card: CollectedCardInfo) => hasSubType(card, CollectiblesConstants.POWER_ITEM),
};

/** The best cards come last, and a second copy of a new card after the first. */
export function sortChestCards(cards: readonly CollectedCardInfo[]) {
  const { isAceCard, isPowerItemCard } = CollectedCardInfoExtensions;
  const newIds = cards.filter(({ isNew }) => isNew).map(({ cardId }) => cardId);
  return cards.toSorted(
    (a, b) =>
      +isAceCard(a) - +isAceCard(b) ||
      +isPowerItemCard(a) - +isPowerItemCard(b) ||
      +newIds.includes(a.cardId) - +newIds.includes(b.cardId) ||
      a.rareness - b.rareness,
  );
}

export class ChestFullInfo {
  constructor(
    readonly chestInfo: CardPackageTypeInfo,
    readonly collectedCardsInfo: readonly CollectedCardInfo[],
  ) {}
}
export class ChestDisplayParams {
  constructor(
    public chestFullInfo: ChestFullInfo,
    public triggerType = CollectiblesTriggerType.Unknown,
    public useAnimations = false,
  ) {}
}

export class JokerChestTypeModel {
  jokerChestType: CollectibleType;

  constructor(defaultType = CollectibleType.Default, joker?: { readonly jokerType: string | undefined }) {
    const isGolden = joker?.jokerType === JokerChestType.goldenJokerChest;
    this.jokerChestType = isGolden
      ? CollectibleType.GoldenJokerChest
      : joker
        ? CollectibleType.JokerChest
        : defaultType;
  }

  get isPresented() {
    return this.jokerChestType !== CollectibleType.Default;
  }
}

export class AlbumButtonInfo {
  constructor(
    readonly badge = AlbumButtonBadge.None,
    readonly newItems = 0,
    readonly lockLevel = 0,
    readonly availableItemsToBuy = 0,
  ) {}
}
export class AlbumStageParams extends StageParams {
  constructor(
    public page = AlbumPage.MainPage,
    public isLaunchTutorial = false,
  ) {
    super();
  }
}
export class CollectiblesTextsModel {
  texts: ReadonlyMap<string, string> | undefined;
  progressiveChestTexts: ReadonlyMap<string, string> | undefined;
  itemTemplates: ReadonlyMap<string, string> | undefined;
}
export class GoalTimerInfo {
  constructor(
    readonly timeRemaining = 0,
    readonly endDate = new Date(0),
    readonly isGoalAchieved = false,
  ) {}
}
export class ProgressiveChestPopupAssets {
  constructor(
    public closeBtn: string,
    public infoBtn: string,
    public logo: string,
    public mainBtn: string,
  ) {}

  get images() {
    return [this.logo, this.mainBtn, this.closeBtn, this.infoBtn];
  }
}
