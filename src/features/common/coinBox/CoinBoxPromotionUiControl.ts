import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { coinBoxPromotion } from './CoinBoxPromotion.scene';

export class CoinBoxPromotionUiControl extends ui(SceneUiControlBase, coinBoxPromotion) {
  show(words: string) {
    this.nodes.promotionText.text = words;
    this.rootNode.visible = !!words;
  }
}
