import { IRequestFacade } from '#app/requests/IRequestFacade';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { CouponType } from '#framework/api/coupons/couponRecords';
import type { GiftFriend } from '#framework/api/coupons/GiftFriend';
import { InboxTab } from '#framework/enums/InboxTab';
import { ICouponsManager } from '#framework/services/coupons/ICouponsManager';
import type { TimeToFinishTracker } from '#framework/util/TimeToFinishTracker';
import { GiftCouponInboxEntity } from '../giftEntities';
import { InboxContent } from '../inboxRecords';
import { InboxGiftEntitiesManager } from '../managers/InboxGiftEntitiesManager';
import { IFriendService } from '../server/FriendService';
import { EmptyContent } from './EmptyContent';
import type { IInboxListOwner } from './IInboxListOwner';

const pageSize = 50;
export const lacksGift = ({ hasReceivedGift }: GiftFriend) => !hasReceivedGift;

/** Lists the friends who have not had a gift, sends them coins, and counts down to the next sending. */
export class GiftsTab {
  protected gameFriends: readonly GiftFriend[] = [];
  protected page = 0;
  private readonly friendService = inject(IFriendService);
  private readonly couponsManager = inject(ICouponsManager);
  private readonly requestFacade = inject(IRequestFacade);
  private readonly overlays = inject(IOverlayController);
  private readonly emptyContent = new EmptyContent();
  private readonly gameTime = inject(InboxGiftEntitiesManager).onGameTimeUpdated;
  private readonly press = new LockWithCancellation();
  private timeToSending: TimeToFinishTracker | undefined;

  constructor(
    protected readonly owner: IInboxListOwner,
    private readonly viewContext: IViewContext | undefined,
    private readonly token: CancellationToken,
  ) {
    owner.sendCoinsClicked.add(this.sendCoinsAsync, this, 'SendGiftAsync operation failed with exception');
    owner.giftPageTurned.add((step) => this.showPage(this.page + step), this);
    token.register(() => this.gameTime.remove(this.tick, this));
  }

  /** A read that fails is not told; the tab shows what did arrive. */
  async setUpAsync() {
    const { friendService, requestFacade, token } = this;
    const { result: friends = [] } = await requestFacade.safeCallSilent(() => friendService.getFriendsAsync(token));
    const { result: time } = await requestFacade.safeCallSilent(() =>
      friendService.getTimeToNextGiftsSendingAsync(token),
    );
    if (token.isCancellationRequested) return;
    this.gameFriends = friends.filter(lacksGift);
    if (this.gameFriends.length) return this.showPage(0);
    this.showEmpty();
    if (!time || time.finishedUp) return;
    this.timeToSending = time;
    this.gameTime.add(this.tick, this, 'Could not set up the gifts');
  }

  /** Marks the friends who got a gift in return for theirs. */
  async markGiftedAsync(ids: readonly string[]) {
    this.markGifted(new Set(ids));
    await this.checkFriendsListAsync(0);
  }

  /** With the box for all ticked, the friends on every page get a gift. */
  protected gatherRecipients(selected: readonly GiftFriend[]) {
    return this.owner.gameFriendsList.isAllSelected ? this.gameFriends.filter(lacksGift) : selected;
  }

  protected showPage(page: number) {
    const friends = this.gameFriends.filter(lacksGift);
    const pages = Math.ceil(friends.length / pageSize);
    this.page = (page + pages) % pages;
    this.owner.gameFriendsList.setup(friends.slice(this.page * pageSize, (this.page + 1) * pageSize), true);
    this.owner.setContent(InboxTab.Gifts, InboxContent.GiftsList);
    if (pages > 1) this.owner.showPaginator();
    else this.owner.hidePaginator();
  }

  protected async checkFriendsListAsync(sentCount: number) {
    if (this.token.isCancellationRequested) return;
    const { owner } = this;
    owner.gameFriendsList.keepOnly(lacksGift);
    owner.invalidateInboxItemsList();
    if (sentCount > 0) await owner.sendCoinsBtnSentAnimationAsync(sentCount);
    if (!this.gameFriends.some(lacksGift)) {
      this.showEmpty();
      await this.setUpAsync();
    } else if (!owner.gameFriendsList.users.length) {
      this.showPage(0);
    }
  }

  private async sendCoinsAsync() {
    using _ = this.press.firstOnly();
    const selected = this.owner.gameFriendsList.selected.filter(lacksGift);
    if (!selected.length) return;
    const recipients = this.gatherRecipients(selected);
    if (!(await this.trySendAsync(recipients))) return;
    this.markGifted(new Set(recipients.map(({ id }) => id)));
    await this.checkFriendsListAsync(recipients.length);
  }

  private async trySendAsync(recipients: readonly GiftFriend[]) {
    using _ = this.overlays.showGlobalOverlay({ name: 'SendGifts', delay: 300 });
    const send = () => this.couponsManager.sendGiftAsync(CouponType.Coins, recipients);
    return (await this.requestFacade.safeCall(send, this.viewContext)).success;
  }

  private markGifted(ids: ReadonlySet<string | undefined>) {
    const senders = (this.owner.inboxItemsList ?? [])
      .filter((row) => row instanceof GiftCouponInboxEntity)
      .map(({ sender }) => sender);
    for (const friend of [...this.gameFriends, ...senders]) {
      friend.hasReceivedGift ||= ids.has(friend.id) || ids.has(friend.snId);
    }
  }

  private showEmpty() {
    this.owner.setContent(InboxTab.Gifts, this.emptyContent.of(InboxContent.GiftsEmpty));
  }

  private tick() {
    const left = this.timeToSending?.getTimeToFinish() ?? 0;
    this.owner.updateTimeToSendingGiftsMs(left);
    if (left > 0) return undefined;
    this.gameTime.remove(this.tick, this);
    return this.setUpAsync();
  }
}
