import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { MilestoneRewardType } from '#framework/api/milestones/milestoneRecords';
import { CashbackSkuData } from '#framework/api/rewards/skuData';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { CashbackCategoryTypes } from '#framework/enums/CashbackCategoryTypes';
import { SkuId } from '#framework/enums/SkuId';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import { placeInRow } from '../../common/rewards/icons/placeInRow';
import { ClubMilestoneType } from '../data/petEnums';
import type { PetMilestoneModel } from '../data/petModels';

/** The prizes that a milestone shows. Its balls have a place of their own. */
export function getBasicRewards({ reward }: PetMilestoneModel): SkuRewards {
  const rewards = reward.skuRewards?.shallowCopy() ?? new SkuRewards();
  rewards.detach([SkuId.PrizePickerBalls]);
  return rewards;
}

const customSkus = new Map([
  [SkuId.Wheel, 'wheel'],
  [SkuId.MachineFreeSpins, 'freeSpins'],
]);
/** The name of the picture that stands for the prizes, where they have one. */
export function customIconOf(
  rewards: SkuRewards,
  rewardType: MilestoneRewardType,
  milestoneType: ClubMilestoneType,
): string | undefined {
  if (rewardType === MilestoneRewardType.Promo_Wheel) return 'wheel';
  if (rewardType === MilestoneRewardType.Surprise_Box) return 'redBox';
  if (rewardType === MilestoneRewardType.Promotional_Surprise_Box || milestoneType === ClubMilestoneType.Temporary) {
    return 'promoBox';
  }
  const [first] = rewards.existingRewards;
  const cashback = first === SkuId.Cashback && rewards.getRewardByType(CashbackSkuData, SkuId.Cashback);
  if (cashback) return cashback.isCategoryEquals(CashbackCategoryTypes.PetWashMe) ? 'washMe' : undefined;
  return first === undefined ? undefined : customSkus.get(first);
}

/** Makes the icons of the milestones, on the bar and in the toasters. */
export class MilestoneIconFactory {
  private readonly controls = inject(IUiControlFactory);
  private readonly icons = injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());

  /** Draws the first prize, or the picture that stands for all. Resolves to nothing where there is none. */
  async createIconAsync(
    milestone: PetMilestoneModel,
    holder: ContainerNode,
    token?: CancellationToken,
  ): Promise<SceneUiControlBase | undefined> {
    const rewards = getBasicRewards(milestone);
    const custom = customIconOf(rewards, milestone.reward.type, milestone.type);
    if (!custom) return (await this.createIconsAsync(rewards, holder, 1, token))[0];
    const { PetRewardBoxIconUiControl } = await import('./petProgressControls');
    const icon = await this.controls.createAndInitializeAsync(PetRewardBoxIconUiControl, { token }, custom);
    placeInRow(holder, [icon]);
    return icon;
  }

  createIconsAsync(rewards: SkuRewards, holder: ContainerNode, count: number, token?: CancellationToken) {
    return this.icons.buildIconsAsync(holder, rewards, { size: BenefitIconSize.Small, maxCount: count, token });
  }
}
export { MilestoneIconFactory as IMilestoneIconFactory };
