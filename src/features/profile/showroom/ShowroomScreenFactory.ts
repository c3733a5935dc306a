import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import {
  type IShowroomScreenFactory,
  ShowroomMessageKind,
  ShowroomMessageType,
} from '../../common/bottomPanel/showroom';
import type { BadgeInfo } from './badgeRecords';
import { showroomLayout } from './Showroom.scene';
import {
  BadgeGroupContainerUiControl,
  BadgeSetUiControl,
  ShowroomBadgeUiControl,
  ShowroomChallengeUiControl,
  ShowroomMessageUiControl,
} from './showroomControls';

const messageStates = {
  [ShowroomMessageType.Empty]: 'NoBadges',
  [ShowroomMessageType.NoSpecialBadges]: 'NoSpecialBadges',
  [ShowroomMessageType.LoadingError]: 'LoadingError',
} as const;

/** Builds the parts of the showroom's pages. Their scenes come with the popup's. */
export class ShowroomScreenFactory implements IShowroomScreenFactory {
  private readonly controls = inject(IUiControlFactory);
  private readonly images = inject(ILoadImageHelper);

  async getMessageAsync(type: ShowroomMessageType) {
    const message = this.controls.createAndInitialize(ShowroomMessageUiControl);
    message.nodes.message.postStateMachineEvent(messageStates[type]);
    return message;
  }

  async getMessageChallengeAsync(message: SceneUiControlBase, kind: ShowroomMessageKind) {
    const challenge = this.getChallenge([message]);
    challenge.nodes.kind.postStateMachineEvent(kind === ShowroomMessageKind.Error ? 'Error' : 'Information');
    return challenge;
  }

  getChallenge(contents: readonly SceneUiControlBase[]) {
    const challenge = this.controls.createAndInitialize(ShowroomChallengeUiControl);
    for (const { rootNode } of contents) challenge.nodes.content.addChild(rootNode);
    return challenge;
  }

  async getBadgeGroupContainerAsync(setIndex: number, set: BadgeSetUiControl) {
    const container = this.controls.createAndInitialize(BadgeGroupContainerUiControl);
    container.rootNode.transformModel.y = setIndex * showroomLayout.setHeight;
    container.nodes.setHolder.addChild(set.rootNode);
    return container;
  }

  getRegularBadgeSet(badges: readonly ShowroomBadgeUiControl[]) {
    const set = this.controls.createAndInitialize(BadgeSetUiControl);
    set.setBadges(badges);
    return set;
  }

  getSpecialBadgeSet(badges: readonly ShowroomBadgeUiControl[]) {
    return this.getRegularBadgeSet(badges);
  }

  /** The page does not wait for the picture of a regular badge. */
  getRegularBadge(info: BadgeInfo, token: CancellationToken) {
    const badge = this.getBadge(info);
    runAndForget(this.loadImageAsync(badge, info.imageUrl, token), this, 'Could not show a badge');
    return badge;
  }

  async loadSpecialBadgeFromServerAsync(info: BadgeInfo, token: CancellationToken) {
    const badge = this.getBadge(info);
    // The loader looks at the token afterwards, and must get the badge to dispose it.
    if (!token.isCancellationRequested) await this.loadImageAsync(badge, info.largeImageUrl ?? info.imageUrl);
    return badge;
  }

  dispose() {
    this.images.dispose();
  }

  private getBadge(info: BadgeInfo) {
    const badge = this.controls.createAndInitialize(ShowroomBadgeUiControl);
    badge.setBadge(info);
    return badge;
  }

  private async loadImageAsync(badge: ShowroomBadgeUiControl, url: string | undefined, token?: CancellationToken) {
    if (url) await this.images.loadImageAsync(badge.nodes.imageHolder, url, token);
  }
}
