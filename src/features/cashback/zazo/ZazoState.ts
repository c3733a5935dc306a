import { CashbackWheelStatusType, type CashbackWheelSpinResult } from '../../common/cashback/zazoRecords';
import type { ZazoWheelState } from './ZazoApi';

/** The places of the wheel. */
export const ZAZO_WEDGES = 12;

export interface ZazoWedge {
  readonly amount: number;
}

const { None, Inactive, Completed } = CashbackWheelStatusType;

/** What is known of Zazo at one moment. */
export class ZazoState {
  constructor(
    readonly zazoStatus = Inactive,
    readonly wheel: readonly ZazoWedge[] = [],
    readonly multipliers: readonly number[] = [],
    readonly activeStateEndTime = 0,
    readonly decliningStateEndTime = 0,
    readonly firstTimeUserExperience = false,
    readonly spinResult?: CashbackWheelSpinResult,
  ) {}

  /** She stands beside the machine. */
  get isActive() {
    return this.isPaid || this.isInActiveState || this.isInDecliningState;
  }

  /** The spin is bought, and perhaps played. She stays until its prize is collected. */
  get isPaid() {
    return this.zazoStatus > Completed;
  }

  get isInActiveState() {
    return this.zazoStatus === None && Date.now() < this.activeStateEndTime;
  }

  /** The wheel takes no more wins, but can still be bought. */
  get isInDecliningState() {
    const isOver = this.zazoStatus === Completed || this.zazoStatus === None;
    return isOver && !this.isInActiveState && this.wheel.length > 0 && Date.now() < this.decliningStateEndTime;
  }

  get isActiveAndCapacityReached() {
    return this.isInActiveState && this.wheel.length >= ZAZO_WEDGES;
  }

  get earlyPaymenPageIsAvailable() {
    return this.isActiveAndCapacityReached;
  }

  get peekAtWinsPageIsAvailable() {
    return this.isInActiveState && !this.isActiveAndCapacityReached;
  }

  /** The largest win that a spin can bring. */
  get maximumReward() {
    return Math.max(0, ...this.wheel.map(({ amount }) => amount)) * Math.max(1, ...this.multipliers);
  }
}

/** The state that spins change. Readers get snapshots of it. */
export class ZazoStateHolder {
  private readonly wheel: { amount: number }[];
  private readonly activeStateEndTime: number;
  private readonly decliningStateEndTime: number;

  constructor(private readonly sent: ZazoWheelState) {
    this.wheel = (sent.accumulatedWedges ?? []).map(({ amount }) => ({ amount }));
    this.activeStateEndTime = Date.now() + sent.activeTimeLeft;
    this.decliningStateEndTime = Date.now() + sent.decliningTimeLeft;
  }

  get capacityReached() {
    return this.wheel.length >= ZAZO_WEDGES;
  }

  addNewWedge(amount: number) {
    this.wheel.push({ amount });
  }

  updateTheWedgeWithTheSmallestAmount(amount: number) {
    const smallest = this.wheel.reduce((least, wedge) => (wedge.amount < least.amount ? wedge : least));
    smallest.amount += amount;
  }

  getSnapshot() {
    const { status, multipliers, firstTimeUserExperience, spinResult } = this.sent;
    const wheel = this.wheel.map(({ amount }) => ({ amount }));
    const { activeStateEndTime, decliningStateEndTime } = this;
    return new ZazoState(
      status,
      wheel,
      multipliers,
      activeStateEndTime,
      decliningStateEndTime,
      firstTimeUserExperience,
      spinResult,
    );
  }
}
