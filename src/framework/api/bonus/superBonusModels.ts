import { SuperBonusSegmentType, SuperBonusSegmentTypeTools } from '../../enums/SuperBonusSegmentType';
import {
  type DiceRollRewardResponse,
  JackpotInfoResponse,
  type SuperBonusOuterWheelResponse,
} from './superBonusRecords';

export class DiceJackpotInfo extends JackpotInfoResponse {
  constructor(response: JackpotInfoResponse) {
    super();
    Object.assign(this, response);
  }
}

export class DiceRollReward {
  readonly rollOutcome: number;
  readonly secondsAddedForRoll: number;
  readonly jackpotInfo: DiceJackpotInfo | undefined;

  constructor({ rollOutcome, secondsAddedForRoll, jackpotInfo }: DiceRollRewardResponse) {
    this.rollOutcome = rollOutcome;
    this.secondsAddedForRoll = secondsAddedForRoll;
    this.jackpotInfo = jackpotInfo && new DiceJackpotInfo(jackpotInfo);
  }
}

export class SuperBonusWedge {
  wedgeId: number;
  /** None for a colour that this client does not know. */
  type: SuperBonusSegmentType | undefined;

  constructor(response?: Pick<SuperBonusOuterWheelResponse, 'wedgeId' | 'type'>) {
    this.wedgeId = response?.wedgeId ?? 0;
    this.type = SuperBonusSegmentTypeTools.tryParse(response?.type, true);
  }
}

/** An outer wedge as the wheel shows it. */
export class SuperBonusOuterWedge extends SuperBonusWedge {
  coins: number;
  hasDice: boolean;

  constructor(response?: SuperBonusOuterWheelResponse) {
    super(response);
    this.coins = response?.coins ?? 0;
    this.hasDice = response?.hasDice ?? false;
  }

  get isWhiteSegment() {
    return this.type === SuperBonusSegmentType.White;
  }

  get isGoldenSegment() {
    return this.type === SuperBonusSegmentType.Gold;
  }
}
