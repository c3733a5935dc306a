import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { RewardInfo } from '../../common/missions/missionModels';
import { IBigRewardIconFactory, injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { IZuviZezoravavGameData } from '../data/ZuviZezoravavGameDataService';
import { zuviZezoravavRewardDivider } from '../MissionMap.scene';

export class ZuviZezoravavRewardDividerUiControl extends ui(LayoutElementUiControl, zuviZezoravavRewardDivider) {}

/** Shows what milestones give. */
export class ZuviZezoravavRewardsBuilder {
  private readonly gameDataService = inject(IZuviZezoravavGameData);
  private readonly uiControlFactory = inject(IUiControlFactory);
  private readonly rewardIconBuilder = injectIconBuilder(IPlainIconFactory);
  private readonly rewardBigIconBuilder = injectIconBuilder(IBigRewardIconFactory);

  async showRewardAsync(holder: ContainerNode, reward: RewardInfo | undefined) {
    await this.rewardIconBuilder.buildIconsAsync(holder, await this.gameDataService.readRewardAsync(reward));
  }
  /** That of the last milestone is the greatest. */
  async showMapRewardAsync(holder: ContainerNode, reward: RewardInfo | undefined) {
    await this.rewardBigIconBuilder.buildIconsAsync(holder, await this.gameDataService.readRewardAsync(reward));
  }
  async addRewardDividerAsync(container: ContainerNode) {
    await this.uiControlFactory.createAndInitializeAsync(ZuviZezoravavRewardDividerUiControl, { parent: container });
  }
}
