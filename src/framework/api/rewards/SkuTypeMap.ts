import { KeyNotFoundException } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { int, json, list, type RecordClass, type Type } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import { SkuId } from '../../enums/SkuId';
import { CraftingResourcePackage } from '../crafting/CraftingResourcePackage';
import { Challenges2BarDataResponse } from '../quests/Challenges2BarDataResponse';
import * as described from './describedRewards';
import { FilledSkuModel } from './FilledSkuModel';
import { JokerChestRewardResult } from './rewardRecords';
import * as sent from './skuData';
import { SkuReward } from './SkuReward';

/** The result of a SKU that grants another one. It stands here, as it is both bound by the map and read through it. */
abstract class InnerRewardResult {
  rewards = list(json.any);

  /** The first of the rewards. */
  innerReward(): FilledSkuModel | undefined {
    const entry = this.rewards?.[0];
    if (entry === undefined) return undefined;
    try {
      const { skuId, skuData, multiplier, rewardResult } = mapper.read(SkuReward, entry);
      const type = SkuTypeMap.getRewardResultType(skuId);
      const result = type && typeof rewardResult === 'object' ? mapper.read(type, rewardResult) : rewardResult;
      return new FilledSkuModel(skuId, skuData, multiplier, result);
    } catch (error) {
      new Logger(this.constructor.name).error('Can not crate inner model', error);
      return undefined;
    }
  }
}
export class ExtraPrizeResult extends InnerRewardResult {}
export class PlayAfterPurchaseResult extends InnerRewardResult {}

const bindings: Readonly<Partial<Record<SkuId, readonly [reward: RecordClass, result?: Type]>>> = {
  [SkuId.Coins]: [sent.CoinsSkuData],
  [SkuId.AlbumLuckyItem]: [sent.AlbumLuckyItemSkuReward],
  [SkuId.BaseGameSku]: [described.BaseGameSkuBenefitInfo],
  [SkuId.BlastRewardCoinsWithOneOffMultiplier]: [sent.BlastRewardCoinsSkuData],
  [SkuId.CartavelBomb]: [sent.CartavelBombSkuData],
  [SkuId.Cashback]: [sent.CashbackSkuData],
  [SkuId.Collectibles]: [described.ChestInfo, list.of(int)],
  [SkuId.CollectiblesPackageAsync]: [described.ChestInfo],
  [SkuId.CraftingJokerBox]: [sent.CraftingJokerBoxSkuData],
  [SkuId.CraftingPackage]: [described.CraftingSkuModel, CraftingResourcePackage],
  [SkuId.CraftPoints]: [sent.AmountSkuData],
  [SkuId.DavaZiridChips]: [sent.AmountSkuData],
  [SkuId.DigitDashBooster]: [sent.DigitDashBoosterSkuData],
  [SkuId.DoubleCoinsGiftMultiplier]: [sent.BonusMultiplierSkuData],
  [SkuId.DoubleGoldies]: [sent.BonusMultiplierSkuData],
  [SkuId.DoubleLeavesBonus]: [sent.BonusMultiplierSkuData],
  [SkuId.DoubleTheBombs]: [sent.AmountSkuData],
  [SkuId.ExpressBonusMultiplier]: [sent.BonusMultiplierSkuData],
  [SkuId.ExpressSuperBonus]: [sent.ExpressSuperBonusSkuData],
  [SkuId.ExpressTurboBonusMultiplier]: [sent.BonusMultiplierSkuData],
  [SkuId.ExternalBonusGame]: [sent.ExternalBonusGameSkuData],
  [SkuId.ExtraPicks]: [sent.ExtraPicksSkuData],
  [SkuId.ExtraPrize]: [described.ExtraPrizeInfo, ExtraPrizeResult],
  [SkuId.GamePassActivation]: [sent.GamePassActivationSkuData],
  [SkuId.GuardianUpgradedPrize]: [sent.GuardianUpgradedPrizeSkuData],
  [SkuId.JokerChest]: [sent.JokerChestSkuData, JokerChestRewardResult],
  [SkuId.LegacyPoints]: [sent.AmountSkuData],
  [SkuId.MachineFreeSpins]: [described.MachineFreeSpinsBenefitInfo],
  [SkuId.MegaBomb]: [sent.AmountSkuData],
  [SkuId.NewExtraPicks]: [sent.NewExtraPicksSkuData],
  [SkuId.PalaceGoldies]: [sent.PalaceGoldiesSkuData],
  [SkuId.PetAccessory]: [sent.PetAccessorySkuData],
  [SkuId.PetProgressBoost]: [sent.PetProgressBoostSkuData],
  [SkuId.PlayAfterPurchase]: [described.PlayAfterPurchaseInfo, PlayAfterPurchaseResult],
  [SkuId.PrizePickerBalls]: [sent.AmountSkuData],
  [SkuId.QuestBarPoints]: [sent.AmountSkuData, Challenges2BarDataResponse],
  [SkuId.SkipMissionCard]: [sent.SkipMissionCardSkuData],
  [SkuId.SnapsBoosters]: [sent.AmountSkuData],
  [SkuId.SrPoints]: [sent.AmountSkuData],
  [SkuId.TimeFreeze]: [sent.AmountSkuData],
  [SkuId.Tokens]: [sent.AmountSkuData],
  [SkuId.TreatPoints]: [sent.TreatPointsSkuData],
  [SkuId.Wheel]: [sent.WheelSkuData],
  [SkuId.XpMultiplier]: [sent.XpMultiplierSkuData],
  [SkuId.ZuviZezoravavBooster]: [sent.ZuviZezoravavBoosterSkuData],
};

/** For each SKU id the record that `SkuRewards` holds, and the type of the result that granting it gives. */
export class SkuTypeMap {
  static containsRewardTypeBinding(skuId: SkuId) {
    return skuId in bindings;
  }

  static getRewardType(skuId: SkuId): RecordClass {
    const type = bindings[skuId]?.[0];
    if (!type) throw new KeyNotFoundException(`Unable to find Reward type binding for skuId: ${SkuId[skuId] ?? skuId}`);
    return type;
  }

  static getRewardResultType(skuId: SkuId): Type | undefined {
    return bindings[skuId]?.[1];
  }
}
