import type { MessageAction } from '#framework/enums/MessageAction';

export class OpenVipCenterEvent {}
export class VipCenterStageOnRunStartedEvent {}
export class VipCenterDuringLoginProgressEvent {
  /** It lies between 0 and 1. */
  constructor(readonly progressValue: number) {}
}
export class VipCenterOfferSelectedEvent {
  constructor(readonly itemId: string) {}
}
export class VipCenterCurrentItemChangedEvent {
  constructor(readonly itemId: string) {}
}
export class VipCenterPoSidebarItemExpiredEvent {
  constructor(readonly modelId: string) {}
}
export class AutoScrollingTimerFinishedEvent {}
export class IdomooVideoViewedEvent {
  constructor(readonly campaignId: string) {}
}
export class OfferShownEvent {
  constructor(readonly offerId: string | undefined) {}
}
export class InAppClickedEvent {
  constructor(
    readonly action: MessageAction,
    readonly actionIndex: number,
    readonly inAppId: number,
  ) {}
}
