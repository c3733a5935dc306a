import { RateStatus } from '#framework/util/LevelUpEventArgs';

/** The stage of a machine has begun to run, and the machine can be played. */
export class MachineStageRunEvent {}

/** All reels stand. */
export class ReelsEventsStop {}

/** The machine cannot go on; its stage leads back to the lobby. */
export class SlotEventsSlotCanceled {}

/** The player leaves the machine, so popups no longer close by themselves as they do during auto spins. */
export class DisablePopupsAutoCloseEvent {}

/** The stage leaves this level-up to the toaster of the season map. */
export class LevelUpRateStatusEvent {
  constructor(
    readonly userLevel = 0,
    readonly rateStatus = RateStatus.DontNeedToShow,
  ) {}
}

/** The season map has shown its toaster for a level or a milestone. */
export class DozaZovavToasterEndedEvent {
  constructor(
    readonly userLevel = 0,
    readonly rateStatus = RateStatus.DontNeedToShow,
  ) {}
}

/** Gives the next spin a developer's cheat, by the name of an `ApiRequestCheat`. */
export class CheatNameEvent {
  constructor(readonly cheatName: string) {}
}

/** Gives the next spin the cheat that a touch on this reel would give it. */
export class CheatReelEvent {
  constructor(readonly reelId: number) {}
}

/** Asks the open machine for a spin, as a press on its button does. */
export class SpinRequestMessage {}
