import { enumOf, int } from '#core/records/fields';
import { BonusPrizeType, BonusPrizeTypeTools } from '#framework/enums/BonusPrizeType';
import { BonusPrizeMessagesResponse } from '../../framework/net/api/bonusRecords';
import { jackpotName } from './bonusPopups';
import { shortened } from './BonusScreen';
import { BonusStateControllerBase } from './BonusStateControllerBase';

export class BonusPrizeMessage {
  id = int();
  type = enumOf(BonusPrizeTypeTools, BonusPrizeType.ADDITIONAL_PICKS);
  jackpotId = int();
  value = 0;
}

export function wordsOfPrize({ type, jackpotId, value }: BonusPrizeMessage) {
  if (type === BonusPrizeType.JACKPOT) return jackpotName(jackpotId);
  return type === BonusPrizeType.FREE_SPINS ? `${value} SPINS` : shortened(value);
}

/** The state of a game whose answers list its prizes, and name the won one in `userSelection`. */
export class PrizesStateController extends BonusStateControllerBase<BonusPrizeMessagesResponse> {
  protected readonly answerType = BonusPrizeMessagesResponse;

  get prizes() {
    return this.response.getBonusPrizeMessages(BonusPrizeMessage);
  }

  get wonPrize() {
    const prize = this.prizes.find(({ id }) => id === this.response.userSelection);
    if (!prize) throw new RangeError(`The bonus has no prize ${this.response.userSelection}`);
    return prize;
  }

  get jackpotId() {
    return this.wonPrize.jackpotId;
  }
}
