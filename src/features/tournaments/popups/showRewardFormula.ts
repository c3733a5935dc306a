import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FormulaPlusColor } from '#framework/enums/FormulaPlusColor';
import type { IFormulaBuilder } from '../../common/rewards/icons/iconKinds';

const DEFAULT_REWARD_NUMBER_OPTIONS = { maxDigits: 9 };
const mostRewards = 4;

/** Draws the rewards with plus signs between them. */
export async function showRewardFormulaAsync(
  builder: IFormulaBuilder,
  rewards: SkuRewards,
  holder: ContainerNode,
  token: CancellationToken,
) {
  builder.configure((factory) => factory.setNumberDisplayOptions(DEFAULT_REWARD_NUMBER_OPTIONS));
  const { White } = FormulaPlusColor;
  const { Small } = BenefitIconSize;
  await builder.buildFormulaAsync(rewards, holder, White, mostRewards, Small, DynamicAssetKey.RewardsCommon, token);
}
