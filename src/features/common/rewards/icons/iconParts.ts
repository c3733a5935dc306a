import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { collectibleItemIcon, externalBonusGameIcon, promotionWheelIcon } from './IconParts.scene';

export class ExternalBonusGameIconUiControl extends ui(LayoutElementUiControl, externalBonusGameIcon) {
  readonly holder = this.nodes.benefitHolder;
}
export class PromotionWheelIconUiControl extends ui(LayoutElementUiControl, promotionWheelIcon) {
  readonly iconHolder = this.nodes.benefitHolder;
}
export class CollectibleItemIconUiControl extends ui(LayoutElementUiControl, collectibleItemIcon) {}
