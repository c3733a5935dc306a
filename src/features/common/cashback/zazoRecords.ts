import { enumTools } from '#core/records/enumTools';
import { enumOf, list, record, string } from '#core/records/fields';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

// The wheel that Zazo fills with wins.

/** The order counts: from `SPIN_AVAILABLE` on, the spin is paid for. */
export enum CashbackWheelStatusType {
  None = 0,
  Inactive = 1,
  Completed = 2,
  SPIN_AVAILABLE = 3,
  SPUN = 4,
}
export const CashbackWheelStatusTypeTools = enumTools('CashbackWheelStatusType', CashbackWheelStatusType);

export class CashbackWheelStatusChangedWedge {
  amount = 0;
}

export class CashbackWheelSpinResult {
  idempotencyId = string();
  rewardAmount = 0;
  winAmount = 0;
  multiplier = 0;
}

/** The wheel's new state, as the server pushes it. */
export class CashbackWheelStatusChanged {
  static readonly KEY = 'Cashback.WheelStatusChanged';

  accumulatedWedges = list(CashbackWheelStatusChangedWedge);
  status = enumOf(CashbackWheelStatusTypeTools, CashbackWheelStatusType.None);
  spinResult = record(CashbackWheelSpinResult);
}

export class ZazoStatusChangedEvent {
  constructor(
    readonly status = CashbackWheelStatusType.None,
    readonly numberOfFilledWedges = 0,
  ) {}

  get spinAvailable() {
    return this.status === CashbackWheelStatusType.SPIN_AVAILABLE;
  }

  get spun() {
    return this.status === CashbackWheelStatusType.SPUN;
  }
}

// What her popups hand to each other. `State` is what her feature knows of the wheel.

export const ZazoConstants = { POPUP_SCREEN_SUCCESS_RESULT: 0, POPUP_SCREEN_GENERIC_ERROR_RESULT: 1 } as const;

/** How her screen was left. */
export class ZazoPopupResult {
  static readonly CLOSE_WITH_SUCCESSFUL_RESULT = new ZazoPopupResult(ZazoConstants.POPUP_SCREEN_SUCCESS_RESULT);

  constructor(readonly result: number) {}
}

export class ZazoWheelParams<State = unknown> {
  constructor(
    readonly zazoState?: State,
    readonly animationHolder?: ContainerNode,
    readonly playMultipliersAddedOnWheelAnimation = false,
  ) {}
}

/** One step of her screen. */
export interface ZazoPopupState<Content = unknown, Values extends unknown[] = unknown[]> {
  readonly nextState: ZazoPopupState;
  /** The content is shown in the lifted holder. */
  readonly requiresLiftedHolder: boolean;
  createContentController(...values: Values): Promise<Content | undefined>;
}

/** The step that shows nothing and leads nowhere. */
export class EmptyZazoPopupState implements ZazoPopupState {
  static readonly EMPTY_POPUP_STATE = new EmptyZazoPopupState();
  readonly requiresLiftedHolder = false;

  get nextState(): ZazoPopupState {
    return EmptyZazoPopupState.EMPTY_POPUP_STATE;
  }

  createContentController() {
    return Promise.resolve(undefined);
  }
}
