import { IFriendsServiceWrapper } from '#app/services/SocialFriendsFacade';
import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { whenAll } from '#core/tasks/tasks';
import { FriendSource, type FriendUser } from '#framework/api/friends/InternalSocialService';
import { InboxTab } from '#framework/enums/InboxTab';
import { IUserAvatarProvider, UserRelationType } from '../../common/bottomPanel/profile';
import { OpenInboxPanelEvent } from '../../common/bottomPanel/userCenter';
import { ProfileExceptionHandler, ProfileLauncher } from '../ProfileLauncher';
import { FriendCardUiControl, FriendsPopupUiControl } from './friendControls';
import { profileOf } from './friendProfiles';
import { friendsLayout } from './Friends.scene';

const { columns, pageSize, stepX, stepY } = friendsLayout;
const failure = 'Could not show the friends';

/** Lists the player's friends, or those who might become friends. A card opens that user's profile. */
export class FriendsPopupController extends popup({ view: FriendsPopupUiControl, errors: ProfileExceptionHandler }) {
  private readonly friendsService = inject(IFriendsServiceWrapper);
  private readonly launcher = inject(ProfileLauncher);
  private readonly avatarProvider = this.owns(inject(IUserAvatarProvider));
  private readonly cards = this.owns(new DisposableStore());
  private isRecommended = false;
  private page = 0;
  private requestCount = 0;

  protected override async onInitializeAsync() {
    const { view } = this;
    view.closeClicked.add(view.dismiss, view);
    view.friendsClicked.add(() => this.showAsync(0, false), this, failure);
    view.recommendedClicked.add(() => this.showAsync(0, true), this, failure);
    view.giftsClicked.add(() => this.events.sendMessage(new OpenInboxPanelEvent(InboxTab.Gifts)), this);
    view.previousClicked.add(() => this.showAsync(this.page - 1), this, failure);
    view.nextClicked.add(() => this.showAsync(this.page + 1), this, failure);
    await this.showAsync(0);
  }

  private async showAsync(page: number, isRecommended = this.isRecommended): Promise<void> {
    const request = ++this.requestCount;
    const { users, pagesCount } = await this.readAsync(page, isRecommended);
    if (request !== this.requestCount || this.disposeToken.isCancellationRequested) return;
    // The last friend of a page may have been removed.
    if (!users.length && page > 0) return this.showAsync(0, isRecommended);
    this.page = page;
    this.isRecommended = isRecommended;
    this.view.showPage(isRecommended, page, users.length && pagesCount);
    this.cards.clear();
    await whenAll(users.slice(0, pageSize).map((user, index) => this.addCardAsync(user, index)));
  }

  private async readAsync(page: number, isRecommended: boolean) {
    if (!isRecommended) {
      return (await this.friendsService.getFriendsByPagesAsync({ page, pageSize })) ?? { users: [], pagesCount: 0 };
    }
    const all = await this.friendsService.getRecommendedFriendsAsync(this.disposeToken);
    return { users: all.slice(page * pageSize, (page + 1) * pageSize), pagesCount: Math.ceil(all.length / pageSize) };
  }

  private addCardAsync(user: FriendUser, index: number) {
    const card = this.controls.createAndInitialize(FriendCardUiControl, { parent: this.view.nodes.cardsHolder });
    this.cards.add(card).setUser(user);
    Object.assign(card.rootNode.transformModel, {
      x: (index % columns) * stepX,
      y: Math.floor(index / columns) * stepY,
    });
    card.clicked.add(() => this.openAsync(user), this, 'Could not open the profile');
    return this.avatarProvider.addSmallAvatar(card.nodes.avatarHolder, user.avatarId, user.snId, this.disposeToken);
  }

  private async openAsync(user: FriendUser) {
    await this.launcher.openFriendAsync(
      this.isRecommended
        ? profileOf(
            user,
            user.isRequested ? UserRelationType.PendingFriend : UserRelationType.NoRelation,
            FriendSource.Recommended,
          )
        : profileOf(user),
    );
    if (!this.disposeToken.isCancellationRequested) await this.showAsync(this.page);
  }
}
