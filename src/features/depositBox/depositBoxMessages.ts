export class OnDepositBoxWidgetClickEvent {}
export class DepositBoxPaymentFlowStartedEvent {}
export class DepositBoxPercentageTriggerTeaserEvent {}
export class DepositBoxPercentageTriggerMaxedOutEvent {}
export class DepositBoxInitialTooltipEvent {
  constructor(readonly coins: number) {}
}
export class DepositBoxMaxedOutTooltipEvent {
  constructor(readonly coins: number) {}
}
export class DepositBoxBuyFromScreenEvent {}
export class DepositBoxBuyFromTooltipEvent {
  constructor(readonly maxedOut: boolean) {}
}
/** Closes the box's screen. */
export class CompleteDepositBoxStageEvent {}
