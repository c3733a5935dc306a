import type { InAppMessage } from '#framework/api/inapp/InAppMessage';

export class InAppsShowedEvent {
  constructor(readonly id: number) {}
}
export class AdditionalInAppsReceivedEvent {
  constructor(readonly inApps: readonly InAppMessage[]) {}
}
/** A feature wants these messages shown, also over a machine. */
export class ForcedInAppsReceivedEvent {
  constructor(readonly inApps: readonly InAppMessage[]) {}
}
export class InAppWidgetUpdatedEvent {}

// What the actions of in-app messages ask of other features.

export class ReloadPalaceSubStageClickedEvent {
  constructor(readonly isTimeBonusReady = false) {}
}
export class PetOpenFeatureClickedEvent {
  constructor(readonly showStore = false) {}
}
export class OpenDepositBoxEvent {}
export class OpenTokenStoreEvent {}
export class OpenRefillsOrWheelsPageEvent {}
