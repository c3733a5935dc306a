import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { cookingPoint, craftingCoinPlus, externalBonusGameIcon } from './IconParts.scene';
import { placeInRow } from './placeInRow';

export class ExternalBonusGameIconUiControl extends ui(LayoutElementUiControl, externalBonusGameIcon) {
  readonly holder = this.nodes.benefitHolder;
}

export class CraftingCoinPlusUiControl extends ui(LayoutElementUiControl, craftingCoinPlus) {}
export class CookingPointUiControl extends ui(LayoutElementUiControl, cookingPoint) {
  attachIcon(icon: SceneUiControlBase) {
    placeInRow(this.nodes.cookingPointHolder, [icon]);
  }
}
