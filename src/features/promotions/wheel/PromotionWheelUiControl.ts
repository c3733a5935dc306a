import { ui } from '#app/ui/controls/ui';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { PrizeWheelUiControl } from '../../common/progress/wheel/PrizeWheelUiControl';
import { promotionWheel } from './PromotionWheel.scene';

export class PromotionWheelUiControl extends ui(PrizeWheelUiControl, promotionWheel) {
  /** The colour is multiplied into the wedge's texts. */
  changeBenefitValueColor(index: number, color: number) {
    for (const value of this.nodes.wedges[index]?.findByType(TextRendererNode) ?? []) {
      value.transformModel.color = color;
    }
  }
}
