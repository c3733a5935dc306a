import { enumTools } from '#core/records/enumTools';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

export class MedalAchievement {
  constructor(
    readonly coins = 0,
    readonly medalUrl?: string,
    readonly achievedMedalId = 0,
  ) {}
}

export class ShowroomEntry {
  constructor(
    readonly index = 0,
    readonly url?: string,
    readonly date = new Date(0),
    readonly coins = 0,
  ) {}
}

export class CouponSendResult {
  readonly isSuccess: boolean;
  readonly couponSent: boolean;

  constructor(answer: { readonly couponSent?: boolean } | undefined) {
    this.isSuccess = answer !== undefined;
    this.couponSent = answer?.couponSent ?? false;
  }
}

export class TabStateHolder<State> {
  tabState: State | undefined;

  saveTabState(state: State) {
    this.tabState = state;
  }
}

interface Label {
  text: string;
}

export class ItemCountView {
  constructor(
    readonly imagePlaceholder: ContainerNode,
    readonly countLabel: Label | undefined,
  ) {}

  setCountLabelText(text: string) {
    if (this.countLabel) this.countLabel.text = text;
  }
}

export class ItemProgressView extends ItemCountView {
  constructor(
    readonly progressBar: { value: number; maximum: number },
    countLabel: Label | undefined,
    readonly progressCountLabel: Label,
    imagePlaceholder: ContainerNode,
    readonly first: AbstractNode | undefined,
    readonly next: AbstractNode | undefined,
  ) {
    super(imagePlaceholder, countLabel);
  }

  setProgressBarMax(max: number) {
    this.progressBar.maximum = max;
  }

  setProgressBarValue(value: number) {
    this.progressBar.value = value;
  }

  setProgressCountLabelText(text: string) {
    this.progressCountLabel.text = text;
  }
}

export enum UserProfileEmailEventStreamControl {
  EmailField = 1,
}
export const UserProfileEmailEventStreamControlTools = enumTools(
  'UserProfileEmailEventStreamControl',
  UserProfileEmailEventStreamControl,
);
