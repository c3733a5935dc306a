import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { davaZiridTooltip } from '../CoinPusher.scene';

class DavaZiridTooltipUiControl extends ui(SceneUiControlBase, davaZiridTooltip) {}

/** Tells above a coin what it brings. */
export class DavaZiridTooltipController extends AutoCloseTooltipController<DavaZiridTooltipUiControl> {
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  constructor() {
    super(DavaZiridTooltipUiControl);
  }

  async tellAsync(rewards: SkuRewards, isJackpot: boolean) {
    const { prizesHolder, tooltipText } = this.tooltip.nodes;
    this.hide();
    for (const child of [...prizesHolder.children]) child.dispose();
    await this.icons.buildIconsAsync(prizesHolder, rewards);
    if (this.isDisposed) return;
    tooltipText.text = isJackpot ? 'The jackpot! Push\nit over the edge!' : 'Push it over\nthe edge!';
    this.show();
  }
}
