import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { BenefitIconType } from '#framework/enums/BenefitIconType';
import { placeInRow } from '../rewards/icons/placeInRow';
import { benefitBoxIcon, benefitIcon, paymentPageIcon } from './BenefitIcons.scene';

export class BenefitIconSceneUiControl extends ui(LayoutElementUiControl, benefitIcon) {
  static readonly names: readonly string[] = benefitIcon.args;

  /** Lets a scratch card put its own picture in the place of the usual one. */
  init(shouldShowCustomIcon: boolean, setIconToHolder?: (holder: ContainerNode) => unknown) {
    if (!shouldShowCustomIcon || !setIconToHolder) return;
    this.nodes.art.visible = false;
    runAndForget(setIconToHolder(this.nodes.customHolder), this, 'Could not show the custom icon');
  }
}

export class BenefitBoxIconUiControl extends ui(LayoutElementUiControl, benefitBoxIcon) {}

export class PaymentPageIconUiControl extends ui(LayoutElementUiControl, paymentPageIcon) {
  iconType: BenefitIconType | undefined;

  setIconState(type: BenefitIconType, words = '') {
    this.iconType = type;
    this.nodes.amountTxt.text = words;
  }
  setCommonIcon(icon: SceneUiControlBase | undefined) {
    this.nodes.iconHolder.removeAllChildren();
    if (icon) placeInRow(this.nodes.iconHolder, [icon]);
  }
}
