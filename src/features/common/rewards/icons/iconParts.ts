import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import {
  cartavelStrikePlus,
  collectibleItemIcon,
  cookingPoint,
  craftingCoinPlus,
  externalBonusGameIcon,
  petBenefit,
  promotionWheelIcon,
} from './IconParts.scene';
import { placeInRow } from './placeInRow';

export class ExternalBonusGameIconUiControl extends ui(LayoutElementUiControl, externalBonusGameIcon) {
  readonly holder = this.nodes.benefitHolder;
}
export class PromotionWheelIconUiControl extends ui(LayoutElementUiControl, promotionWheelIcon) {
  readonly iconHolder = this.nodes.benefitHolder;
}
export class CollectibleItemIconUiControl extends ui(LayoutElementUiControl, collectibleItemIcon) {}

export class CraftingCoinPlusUiControl extends ui(LayoutElementUiControl, craftingCoinPlus) {}
export class CookingPointUiControl extends ui(LayoutElementUiControl, cookingPoint) {
  attachIcon(icon: SceneUiControlBase) {
    placeInRow(this.nodes.cookingPointHolder, [icon]);
  }
}
export class PetBenefitUiControl extends ui(LayoutElementUiControl, petBenefit) {
  attachIcon(icon: SceneUiControlBase) {
    placeInRow(this.nodes.petBenefitHolder, [icon]);
  }
}
export class CartavelStrikePlusUiControl extends ui(LayoutElementUiControl, cartavelStrikePlus) {}
