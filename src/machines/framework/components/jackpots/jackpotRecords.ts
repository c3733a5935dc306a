import { service } from '#core/di/service';
import { int, list } from '#core/records/fields';
import { AwaitedMessage } from '../popups/popupMessages';
import { NamedJackpot } from './NamedJackpot';

export interface IJackpotItemModel {
  readonly id: number;
  readonly winAmount: number;
  readonly exist: boolean;
  setJackpot(id: number, amount: number): void;
  clearJackpot(): void;
}

/** The jackpot that was won, while a component has still to show it. */
export class JackpotItemModel implements IJackpotItemModel {
  id = int();
  winAmount = 0;

  get exist() {
    return this.winAmount > 0;
  }

  setJackpot(id: number, amount: number) {
    this.id = id;
    this.winAmount = amount;
  }

  clearJackpot() {
    this.setJackpot(-1, 0);
  }
}

export class IdRangeValueItem {
  id = int();
  from = 0;
  to = 0;
  value = 0;
}

export class JackpotWinRecord {
  constructor(
    public winAmount = 0,
    public jackpotId = 0,
    public multiplier = 0,
  ) {}
}

/** One entry of the queue of jackpot popups. */
export class JackpotWinData {
  constructor(
    public jackpotId = 0,
    public multiplier = 0,
    public winAmount = 0,
  ) {}
}

export type JackpotTypes = Exclude<NamedJackpot, NamedJackpot.None>;

export class JackpotTypeWinRecord extends AwaitedMessage {
  constructor(
    public winAmount = 0,
    public jackpotType: JackpotTypes = NamedJackpot.Mini,
    public multiplier = 0,
    public isGold = false,
  ) {
    super();
  }
}

export class JackpotWinDelaysConfig {
  jackpotWinDelay = int();
  beforeJackpotPopupDelay = int();
}

export interface IJackpotPanelConfig {
  /** The nodes under "jackpot". */
  readonly jackpotNodeIDs: string[];
  /** By feature bet id, the number of jackpots that it plays for. */
  readonly jackpotPanelMap: number[];
}
export const IJackpotPanelConfig = service<IJackpotPanelConfig>('IJackpotPanelConfig');

export class JackpotPanelConfig implements IJackpotPanelConfig {
  jackpotNodeIDs = list(String, ['jp_mini', 'jp_minor', 'jp_major', 'jp_grand']);
  jackpotPanelMap = list(int, [0, 2, 2, 3, 4]);
}
export class FiveTierJackpotPanelConfig implements IJackpotPanelConfig {
  jackpotNodeIDs = list(String, ['jp_mini', 'jp_minor', 'jp_major', 'jp_grand', 'jp_mega']);
  jackpotPanelMap = list(int, [1, 2, 3, 4, 5]);
}

/** How the pots of a machine count up. */
export class JackpotCountingConfig {
  jackpotShiftDuration = int(250);
  jackpotCountingDelta = int(100);
}

/** The settings of a counter that never counts. */
export class JackpotCounterSettings {
  countingDelta = 0;
  minValueToCount = 0;
  coutingTime = 0;

  setParams(_from: number, _to: number) {}
  setBetParams(_from: number, _to: number) {}
  startCounting() {}
  stopCounting() {}
}
