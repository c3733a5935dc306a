import type { CredentialType } from '#framework/enums/CredentialType';
import type { IStage } from './IStage';

/** Asks the current stage to open that machine. */
export class OpenMachineEvent {
  constructor(readonly gameSubTypeId: number) {}
}

/** Asks for a sign-in with that kind of account; `Standalone` signs the player out. */
export class ReloginEvent {
  constructor(readonly credentialType: CredentialType) {}
}

export class SessionExpiredEvent {
  /** One of `ApiResponseConstants`. */
  constructor(readonly errorCode: number) {}
}

export class ReloadGameStartedEvent {}

/** The former stage is disposed; the new one is loaded and has not run yet. */
export class StageChangedEvent {
  constructor(readonly newStage: IStage) {}
}

/** The application has gone to the background. */
export class GamePausedEvent {}
export class GameResumedEvent {}
