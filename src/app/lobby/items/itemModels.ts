import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IconModel, SlotModel } from '../icons/SlotModel';
import type { ContestItemModel } from './ContestItemModel';
import type { SharedRoomElementUiControl } from './smallItems';

/** What stands in the strip of a room; an `IconModel` is one tall icon. */
export type LobbyItem = GameIconModel | IconModel | ContestItemModel | InlineRoomModel | IconSeparatorModel;

/** A column of two machines. At the end of the catalogue a place may be empty. */
export class GameIconModel {
  constructor(
    readonly machine1: SlotModel | undefined,
    readonly machine2: SlotModel | undefined,
    /** True for the last played machine over the recommended one. */
    readonly isSpecial = false,
  ) {}
}

/** Closes a page. */
export class IconSeparatorModel {
  constructor(readonly page: number) {}
}

/** The jackpot or the progress (from 0 to 1) that the machines of a room share. */
export class SharedRoomValue {
  readonly changed = new Signal<[value: number]>();
  private current = 0;

  get value() {
    return this.current;
  }

  set value(value: number) {
    this.current = value;
    this.changed.emit(value);
  }
}

type ElementFactory = (token?: CancellationToken) => Promise<SharedRoomElementUiControl | undefined>;

/** Two big icons on a page of the lobby, with what they share above them. */
export abstract class InlineRoomModel {
  readonly shared = new SharedRoomValue();
  showsElement = true;

  constructor(
    readonly first: SlotModel,
    readonly second: SlotModel,
    readonly createElementAsync: ElementFactory,
  ) {}
}
export class InlineJackpotRoomModel extends InlineRoomModel {
  readonly jackpotModel = this.shared;
}
export class InlineProgressRoomModel extends InlineRoomModel {
  readonly progressModel = this.shared;
}
