import { enumOf, int } from '#core/records/fields';
import { BonusPrizeType, BonusPrizeTypeTools } from '#framework/enums/BonusPrizeType';

/** A prize that a pick of a bonus game can uncover. Its id is that of the pick's icon. */
export class BonusPrizeItem {
  id = int(0);
  type = enumOf(BonusPrizeTypeTools, BonusPrizeType.FREE_SPINS);
  jackpotId = int(0);
}
