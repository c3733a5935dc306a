import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import type { RoomName } from '../stages/params/RoomName';

// The phases of a lobby, in their order.

/** The former stage is still shown. */
export class LobbyStagePreloadStartedEvent {}
/** The lobby can be used, and has not been drawn yet. */
export class LobbyStageEarlyRunEvent {}
/** The lobby sends it after its first frame. */
export class LobbyStageOnRunEvent {}
/** Follows the first `LobbyStageOnRunEvent` after a sign-in. */
export class FirstLobbyRunPerSessionEvent {}
/** The lobby sends it after the welcome flow. */
export class LobbyStageRunEvent {}

export class LobbyRoomChangedEvent {
  constructor(readonly room: RoomName) {}
}

export class OpenHighLimitRoomEvent {
  /** 1 for an in-app popup; anything else counts as the lobby's icon. */
  constructor(readonly enterFrom = 0) {}
}

/** The banners of the coin store among new in-app messages. */
export class InAppsBannerReceivedEvent {
  constructor(readonly inApps: readonly InAppMessage[]) {}
}

/** A machine was opened straight after the sign-in, without the lobby. */
export class FirstEntranceSkippedLobbyEvent {}
