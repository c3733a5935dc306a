import { type ILayoutElementUiControl, LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { placeInRow } from './placeInRow';
import { formulaPlus, qpxaIcon, textWithPromoHolder, tooltipContent, wheelGroupContent } from './RewardIcons.scene';

export class QpxaIconUiControl extends ui(LayoutElementUiControl, qpxaIcon) {
  /** Returns the first of the names that has a scene, or that of the generic icon. */
  static nameAmong(...names: string[]) {
    return names.find((name) => qpxaIcon.args.includes(name)) ?? 'qpxa';
  }
  show(frame: 'Plain' | 'Tile' | 'Big', words: string, badge = '') {
    this.nodes.frameStates.postStateMachineEvent(frame);
    this.nodes.rewardTxt.text = words;
    this.nodes.badgeTxt.text = badge;
  }
}

export class FormulaPlusUiControl extends ui(LayoutElementUiControl, formulaPlus) {}

export class TextWithPromoHolderUiControl extends ui(LayoutElementUiControl, textWithPromoHolder) {
  setRewardText(words: string) {
    this.nodes.rewardTxt.text = words;
  }
}

export class WheelGroupContentUiControl extends ui(LayoutElementUiControl, wheelGroupContent) {
  attachContent(element: ILayoutElementUiControl) {
    this.nodes.groupContent.addLayoutElementAsChild(element);
  }
}

export class TooltipContentUiControl extends ui(LayoutElementUiControl, tooltipContent) {
  initialize(icon: SceneUiControlBase | undefined, title: string, description: string) {
    if (icon) placeInRow(this.nodes.iconPlace, [icon]);
    this.nodes.nameTxt.text = title;
    this.nodes.descriptionTxt.text = description;
  }
}
