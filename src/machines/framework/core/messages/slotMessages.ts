import type { Awaiter } from '#core/tasks/Awaiter';
import { ExtraWinType, ExtraWinTypeTools } from '../answers/ExtraWinType';

// What a machine tells of a spin. Whoever sends a message with an awaiter takes one reference first, and whoever shows
// the message releases it on every path.

/** The reels start. */
export class ReelsEventsAccelerate {}
/** The reels begin to stop. */
export class ReelsEventsDecelerate {}
/** The answer to a spin is in, as the server sent it. */
export class SpinResponseEvent<Answer extends object = object> {
  constructor(readonly response: Answer) {}
}
/** The reels of a spin stand, or the player has left them, so that features may tell what its answer has brought. */
export class SpinShownEvent<Answer extends object = object> {
  constructor(readonly response: Answer) {}
}
/** The win of a spin is known, even if it is 0. */
export class SlotEventsWin {
  constructor(
    readonly count: number,
    readonly freeSpinsAmount = 0,
  ) {}
}
/** Asks the open machine to show the server's balance as soon as that spoils no win. */
export class SlotEventsUpdateUserBalance {}
/** A popup opens over the machine, whose controls are locked until it has closed. */
export class SlotEventsPopupIsOpened {}
export class SlotEventsPopupIsClosed {}
/** Whoever shows a popup of the machine closes it and releases its sender. */
export class SlotEventsSlotClosed {}
export class SlotEventsBonusFinished {}

abstract class RespinEvents {
  constructor(readonly winAmount = 0) {}
}
export class RespinEventsStart extends RespinEvents {}
export class RespinEventsUpdate extends RespinEvents {}
export class RespinEventsEnd extends RespinEvents {}
export class ReSpinsRecoveryData {
  constructor(
    public maxReSpinAmount = 0,
    public reSpinsAmount = 0,
  ) {}
}

export class IconWinMessage {
  constructor(
    public totalWin: number,
    public iconId: number,
    public awaiter: Awaiter,
  ) {}
}
export class ProgressivePrizeMessage {
  constructor(
    public awaiter: Awaiter,
    public multiplier = 0,
    public progressivePrize = 0,
    public totalWin = 0,
    public scenePath = '',
  ) {}
}
export class PopupCloseMessage {
  constructor(
    public awaiter: Awaiter,
    public animationName: string,
    public isPossibleClose: boolean,
  ) {}
}
/** A win is large enough for a popup of its own, which opens now. */
export class SlotEventsExtraWin {
  constructor(readonly winType: ExtraWinType) {}
}
export class ExtraWinTypeMessage {
  winType = ExtraWinType.Undefined;

  constructor(value: ExtraWinType | string) {
    const name = typeof value === 'string' ? value : ExtraWinType[value];
    this.winType = ExtraWinTypeTools.tryParse(name) ?? ExtraWinType.Undefined;
  }
}
export class ActionResult<Data> {
  constructor(
    public isActionAccepted: boolean,
    public data: Data,
    public actionIndex = 0,
  ) {}
}
export class GameSubTypeMessage {
  constructor(public gameSubTypeId: number) {}
}
