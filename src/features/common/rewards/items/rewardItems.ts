import { UiController } from '#app/ui/controllers/UiController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { placeInRow } from '../icons/placeInRow';
import { rewardItem } from './RewardItem.scene';

export class RewardItemUiControl extends ui(LayoutElementUiControl, rewardItem) {
  addBenefitItem(benefit: SceneUiControlBase) {
    placeInRow(this.nodes.benefitHolder, [benefit]);
  }

  extractContainer(): ContainerNode {
    return this.nodes.benefitHolder;
  }
}

export class BenefitItemControlFactory {
  private readonly controls = inject(IUiControlFactory);

  async getItemAsync(benefit: SceneUiControlBase, token?: CancellationToken) {
    const item = await this.controls.createAndInitializeAsync(RewardItemUiControl, { token });
    item.addBenefitItem(benefit);
    return item;
  }
}

const pause = 180;

/** Puts icons into its canvas as a row, where they spring in one after the other. */
export abstract class RewardAnimationControllerBase extends UiController {
  private readonly items = new BenefitItemControlFactory();

  async playAsync(benefits: readonly SceneUiControlBase[], token = this.disposeToken) {
    const items = await whenAll(benefits.map((benefit) => this.items.getItemAsync(benefit, token)));
    const containers = items.map((item) => this.getRewardContainer(item));
    for (const node of containers) node.visible = false;
    placeInRow(this.canvas!, items);
    for (const node of containers) {
      node.visible = true;
      await GameTimer.wait(pause, node.game.framePulse, token);
    }
  }

  protected getRewardContainer(item: RewardItemUiControl) {
    return item.extractContainer();
  }
}
