import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import type { IFormulaBuilder } from '../../common/rewards/icons/iconKinds';

const DEFAULT_REWARD_NUMBER_OPTIONS = { maxDigits: 9 };

/** Draws the rewards with plus signs between them. */
export async function showRewardFormulaAsync(
  builder: IFormulaBuilder,
  rewards: SkuRewards,
  holder: ContainerNode,
  token: CancellationToken,
) {
  builder.configure((factory) => factory.setNumberDisplayOptions(DEFAULT_REWARD_NUMBER_OPTIONS));
  await builder.buildFormulaAsync(holder, rewards, { dynamicAssetKey: DynamicAssetKey.RewardsCommon, token });
}
