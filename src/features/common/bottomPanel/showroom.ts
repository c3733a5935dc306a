import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';

const shownCountKey = 'Showroom_SwipeTooltip_ShownCount';

export class ShowroomSettings {
  private readonly keyValueStorage = inject(IVarnicaKeyValueStorage);

  get isSwipeTooltipShownCount(): number {
    return this.keyValueStorage.get(Number, shownCountKey, 0);
  }

  set isSwipeTooltipShownCount(count: number) {
    this.keyValueStorage.put(shownCountKey, count);
  }
}

export enum ShowroomMessageType {
  Empty,
  LoadingError,
  NoSpecialBadges,
}
export enum ShowroomMessageKind {
  Information,
  Error,
}

export interface IShowroomScreenFactory {
  getMessageAsync(type: ShowroomMessageType): Promise<SceneUiControlBase>;
  /** Returns a page that holds the message. */
  getMessageChallengeAsync(message: SceneUiControlBase, kind: ShowroomMessageKind): Promise<SceneUiControlBase>;
}

export class ShowroomChallengeHolder {
  constructor(readonly rewardChallenge: SceneUiControlBase) {}

  getRewardChallenge() {
    return this.rewardChallenge;
  }

  /** A control leaves its parent when it is disposed. */
  dispose() {
    this.rewardChallenge.dispose();
  }
}

/** Makes the page that the showroom shows in the place of its badges. */
export class ShowroomMessageProvider {
  private screenFactory!: IShowroomScreenFactory;

  initializeInternal(screenFactory: IShowroomScreenFactory) {
    this.screenFactory = screenFactory;
  }

  async getMessageChallengeAsync(type: ShowroomMessageType, token: CancellationToken) {
    const unlessCancelled = (control: SceneUiControlBase) => {
      if (!token.isCancellationRequested) return control;
      control.dispose();
      return undefined;
    };
    const message = unlessCancelled(await this.screenFactory.getMessageAsync(type));
    if (!message) return undefined;
    const kind =
      type === ShowroomMessageType.LoadingError ? ShowroomMessageKind.Error : ShowroomMessageKind.Information;
    const challenge = unlessCancelled(await this.screenFactory.getMessageChallengeAsync(message, kind));
    return challenge && new ShowroomChallengeHolder(challenge);
  }
}
