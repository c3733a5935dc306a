import { Logger } from '#core/logging/Logger';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ChallengeType } from '#framework/enums/ChallengeType';
import {
  ShowroomChallengeHolder,
  ShowroomMessageProvider,
  ShowroomMessageType,
} from '../../common/bottomPanel/showroom';
import { type BadgeGroupInfo, type BadgeInfo, BadgesTabType, ChallengeTab, type IBadgesInfo } from './badgeRecords';
import { showroomLayout } from './Showroom.scene';
import type { ShowroomPopupUiControl } from './showroomControls';
import type { ShowroomScreenFactory } from './ShowroomScreenFactory';

const BADGES_MESSAGE_MAP = {
  [ChallengeTab.Infinity]: ShowroomMessageType.Empty,
  [ChallengeTab.Special]: ShowroomMessageType.NoSpecialBadges,
};

interface BadgesTabPage {
  readonly badgeSetGroup: readonly { readonly badgeSet: readonly BadgeInfo[] }[];
}
export interface PageArgument {
  readonly popup: ShowroomPopupUiControl;
  readonly pageIndex: number;
}

const tabTypeOf = (tab: ChallengeTab) =>
  tab === ChallengeTab.Special ? BadgesTabType.Special : BadgesTabType.Infinity;
const chunksOf = <T>(all: readonly T[], size: number) =>
  Array.from({ length: Math.ceil(all.length / size) }, (_none, index) => all.slice(index * size, (index + 1) * size));

function unlessCancelled<T extends { dispose(): void }>(control: T, token: CancellationToken) {
  if (!token.isCancellationRequested) return control;
  control.dispose();
  return undefined;
}

/** Turns a player's badges into the pages of the showroom. What is built for a cancelled request is disposed. */
export class ShowroomBadgesLoader {
  readonly badgeListLoaded = new Signal<[hasArrived: boolean]>();
  sourceBadges: readonly BadgeGroupInfo[] | undefined;
  private readonly targetBadges = new Map<BadgesTabType, readonly BadgesTabPage[]>();
  private readonly messages = new ShowroomMessageProvider();
  private readonly log = new Logger('ShowroomBadgesLoader');

  constructor(
    private readonly badgesTask: Promise<IBadgesInfo | undefined>,
    private readonly screenFactory: ShowroomScreenFactory,
  ) {
    this.messages.initializeInternal(screenFactory);
  }

  getPageCount(tab: ChallengeTab) {
    return this.targetBadges.get(tabTypeOf(tab))?.length ?? 0;
  }

  async loadBadgeListAsync(token: CancellationToken) {
    if (this.sourceBadges) return;
    try {
      const info = await this.badgesTask;
      if (token.isCancellationRequested) return;
      this.badgeListLoaded.emit(info !== undefined);
      this.sourceBadges = info?.badgesGroups;
    } catch (error) {
      this.log.error('List of badges was not loaded', error);
    }
  }

  async loadBadgeChallengeAsync(tab: ChallengeTab, page: PageArgument, token: CancellationToken) {
    await this.loadBadgeListAsync(token);
    try {
      if (token.isCancellationRequested) return undefined;
      if (!this.sourceBadges) {
        return await this.messages.getMessageChallengeAsync(ShowroomMessageType.LoadingError, token);
      }
      const pages = this.buildPages(tabTypeOf(tab), this.sourceBadges);
      if (!pages.length) return await this.messages.getMessageChallengeAsync(BADGES_MESSAGE_MAP[tab], token);
      return await this.getBadgeChallengeAsync(pages, page, token);
    } catch (error) {
      this.log.error(`${ChallengeTab[tab]} badges was not loaded`, error);
      return undefined;
    }
  }

  async loadBadgeSetContainerAsync(
    popup: ShowroomPopupUiControl,
    pageIndex: number,
    setIndex: number,
    token: CancellationToken,
  ) {
    const set = await this.loadBadgeSetAsync(tabTypeOf(popup.selectedChallengeTab), pageIndex, setIndex, token);
    if (!set) return undefined;
    set.initializeData(popup);
    return unlessCancelled(await this.screenFactory.getBadgeGroupContainerAsync(setIndex, set), token);
  }

  async loadBadgeSetAsync(tabType: BadgesTabType, pageIndex: number, setIndex: number, token: CancellationToken) {
    const { screenFactory } = this;
    const infos = this.targetBadges.get(tabType)?.[pageIndex]?.badgeSetGroup[setIndex]?.badgeSet;
    if (!infos) return undefined;
    if (tabType !== BadgesTabType.Special) {
      const badges = infos.map((info) => screenFactory.getRegularBadge(info, token));
      return unlessCancelled(screenFactory.getRegularBadgeSet(badges), token);
    }
    const badges = await this.loadSpecialBadgesInSetAsync(infos, token);
    return badges && unlessCancelled(screenFactory.getSpecialBadgeSet(badges), token);
  }

  async loadSpecialBadgesInSetAsync(infos: readonly BadgeInfo[], token: CancellationToken) {
    const badges = [];
    for (const info of infos) {
      badges.push(await this.screenFactory.loadSpecialBadgeFromServerAsync(info, token));
      if (!token.isCancellationRequested) continue;
      for (const badge of badges) badge.dispose();
      return undefined;
    }
    return badges;
  }

  /** The latest badge comes first. */
  private buildPages(tabType: BadgesTabType, groups: readonly BadgeGroupInfo[]) {
    const badges = groups
      .filter(({ type }) => (type === ChallengeType.Custom) === (tabType === BadgesTabType.Special))
      .flatMap((group) => group.badges)
      .sort((a, b) => b.id - a.id);
    const sets = chunksOf(badges, showroomLayout.badgesInSet).map((badgeSet) => ({ badgeSet }));
    const pages = chunksOf(sets, showroomLayout.setsOnPage).map((badgeSetGroup) => ({ badgeSetGroup }));
    this.targetBadges.set(tabType, pages);
    return pages;
  }

  private async getBadgeChallengeAsync(
    pages: readonly BadgesTabPage[],
    { popup, pageIndex }: PageArgument,
    token: CancellationToken,
  ) {
    const containers = [];
    for (const setIndex of pages[pageIndex]?.badgeSetGroup.keys() ?? []) {
      const container = await this.loadBadgeSetContainerAsync(popup, pageIndex, setIndex, token);
      if (!container) break;
      containers.push(container);
    }
    return unlessCancelled(new ShowroomChallengeHolder(this.screenFactory.getChallenge(containers)), token);
  }
}
