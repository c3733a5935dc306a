import type { InAppMessage } from '#framework/api/inapp/InAppMessage';

export class InAppsShowedEvent {
  constructor(
    readonly id: number,
    readonly actionData?: string,
  ) {}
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
/** From where the player opens the pet's page. */
export enum PetOpeningSource {
  Other,
  Toaster,
}
export class PetOpenFeatureClickedEvent {
  constructor(
    readonly showStore = false,
    readonly petOpeningSource = PetOpeningSource.Other,
  ) {}
}
export class OpenDepositBoxEvent {}
export class OpenTokenStoreEvent {}
/** Opens the game room with one of its games, whose ids are those of the server's list. */
export class OpenArcadeGameEvent {
  constructor(readonly gameId: number) {}
}
export class OpenPachinkoEvent {}
export class OpenMiniSlotEvent {}
