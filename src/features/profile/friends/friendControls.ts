import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { formatComposite } from '#engine/text/numericPattern';
import { trimmedText } from '#engine/text/trimmedText';
import type { FriendUser } from '#framework/api/friends/InternalSocialService';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { ChallengeType } from '#framework/enums/ChallengeType';
import type { UserProfileInfo } from '#framework/util/UserProfileInfo';
import { UserRelationType } from '../../common/bottomPanel/profile';
import type { IBadgesInfo } from '../showroom/badgeRecords';
import {
  badgesSummaryPage,
  countryCodes,
  countryFlag,
  friendCard,
  friendProfilePopup,
  friendsPopup,
} from './Friends.scene';

export class FriendsPopupUiControl extends ui(PopupV3Layout, friendsPopup, {
  closeClicked: 'closeBtn',
  friendsClicked: 'friendsTabBtn',
  recommendedClicked: 'recommendedTabBtn',
  giftsClicked: 'giftsBtn',
  previousClicked: 'previousBtn',
  nextClicked: 'nextBtn',
}) {
  private readonly pagePattern = this.nodes.pageText.text;

  showPage(isRecommended: boolean, page: number, pageCount: number) {
    const { body, friendsTabBtn, recommendedTabBtn, previousBtn, nextBtn, pageText } = this.nodes;
    body.postStateMachineEvent(pageCount ? 'List' : 'Nobody');
    friendsTabBtn.postStateMachineEvent(isRecommended ? 'Calm' : 'Lit');
    recommendedTabBtn.postStateMachineEvent(isRecommended ? 'Lit' : 'Calm');
    previousBtn.postStateMachineEvent(page > 0 ? 'Up' : 'Dis');
    nextBtn.postStateMachineEvent(page < pageCount - 1 ? 'Up' : 'Dis');
    pageText.text = formatComposite(this.pagePattern, page + 1, pageCount);
  }
}

export class FriendCardUiControl extends ui(SceneUiControlBase, friendCard, { clicked: 'cardBtn' }) {
  setUser({ fullName, level }: FriendUser) {
    this.nodes.nameText.text = trimmedText(fullName, 15);
    this.nodes.levelText.text = formatComposite(this.nodes.levelText.text, level);
  }
}

export class CountryFlagUiControl extends ui(SceneUiControlBase, countryFlag) {}

export class CountryFlagProvider {
  private readonly controls = inject(IUiControlFactory);

  /** The code becomes part of a path, so one without a flag shows nothing. */
  async addFlagAsync(parent: ContainerNode, countryCode: string | undefined, token: CancellationToken) {
    const code = countryCode?.toUpperCase() ?? '';
    if (!countryCodes.includes(code)) return;
    const flag = await this.controls.tryCreateAndInitializeAsync(CountryFlagUiControl, { parent, token }, code);
    if (flag) flag.nodes.codeText.text = code;
  }
}

/** A page of a profile that shows badges. */
export abstract class BadgesPage extends SceneUiControlBase {
  abstract readonly badgeView: ContainerNode;
  abstract initialize(badges: IBadgesInfo): Promise<void>;
}

/** Shows the latest badge of each type, with the number of its kind. */
export class BadgesSummaryPage extends ui(BadgesPage, badgesSummaryPage) {
  readonly badgeView = this.nodes.badgeView;
  private readonly images = this.owns(inject(ILoadImageHelper));

  async initialize({ badgesGroups }: IBadgesInfo) {
    const { groups, groupText, imageHolder } = this.nodes;
    const shown = badgesGroups.slice(0, groups.length);
    if (shown.length) this.badgeView_Badges();
    await whenAll(
      shown.map(async ({ type, count, lastImageUrl }, index) => {
        const label = groupText[index]!;
        label.text = formatComposite(label.text, type === ChallengeType.Custom ? 'Special' : 'Infinity', count);
        groups[index]!.postStateMachineEvent('Show');
        if (lastImageUrl) await this.images.loadImageAsync(imageHolder[index]!, lastImageUrl);
      }),
    );
  }
}

const relationStates = {
  [UserRelationType.None]: 'Empty',
  [UserRelationType.Friend]: 'Friends',
  [UserRelationType.PendingFriend]: 'Pending',
  [UserRelationType.NoRelation]: 'AddMe',
  [UserRelationType.AddMeDisabled]: 'AddMeDisabled',
  [UserRelationType.UnFriendDisabled]: 'UnfriendDisabled',
  [UserRelationType.Limited]: 'Limited',
} as const;

export class FriendProfilePopupUiControl extends ui(PopupV3Layout, friendProfilePopup, {
  onUnFriendClicked: 'unFriendBtn',
  onShowroomClicked: 'showroomBtn',
}) {
  readonly onAddMeClicked = new Signal();
  readonly countryFlagProvider = new CountryFlagProvider();

  override initializeComponents() {
    super.initializeComponents();
    this.nodes.closeBtn.clicked.add(this.dismiss, this);
    this.nodes.relationBtn.clicked.add(this.onRelationButtonClicked, this);
  }

  set userRelationType(type: UserRelationType) {
    this.nodes.relation.postStateMachineEvent(relationStates[type] ?? 'Empty');
    this.nodes.showroomBtn.postStateMachineEvent(type === UserRelationType.Friend ? 'Enabled' : 'Locked');
  }

  setProfile({ userName, level }: UserProfileInfo) {
    this.nodes.nameText.text = trimmedText(userName, 20);
    this.nodes.levelText.text = formatComposite(this.nodes.levelText.text, level);
  }

  onRelationButtonClicked() {
    const { relation } = this.nodes;
    if (relation.isInState('Friends')) this.relation_Unfriend();
    else if (relation.isInState('Unfriend')) this.relation_Friends();
    else if (relation.isInState('AddMe')) this.onAddMeClicked.emit();
  }
}
