import type { UserBonusMessage } from '#framework/api/bonus/userBonusRecords';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { SkuId } from '#framework/enums/SkuId';

/** Holds back the coins that are meant to keep a player spinning until the player is in a machine. */
export class AlwaysPlayBonusProcessor {
  private readonly messages: UserBonusMessage[] = [];

  tryProcessAlwaysPlayBonus(message: UserBonusMessage, isOutsideMachine: boolean): boolean {
    const { bonusTypeId, skuUnits = [] } = message;
    const isAlwaysPlay =
      bonusTypeId === NewUserBonusType.Boost && skuUnits.length === 1 && skuUnits[0]!.skuId === SkuId.Coins;
    if (!isAlwaysPlay || !isOutsideMachine) return false;
    this.messages.push(message);
    return true;
  }

  *getEnqueuedMessages() {
    while (this.messages.length) yield this.messages.shift()!;
  }
}
