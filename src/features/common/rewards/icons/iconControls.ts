import { type ILayoutElementUiControl, LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { placeInRow, type WordsPlace } from './placeInRow';
import { formulaPlus, qpxaIcon, textWithPromoHolder, tooltipContent, wheelGroupContent } from './RewardIcons.scene';

const wordsGap = 6;

export class QpxaIconUiControl extends ui(LayoutElementUiControl, qpxaIcon) {
  private isPlain = true;

  /** Returns the first of the names that has a scene, or that of the generic icon. */
  static nameAmong(...names: string[]) {
    return names.find((name) => qpxaIcon.args.includes(name)) ?? 'qpxa';
  }
  show(frame: 'Plain' | 'Tile' | 'Big', words: string, badge = '') {
    this.nodes.frameStates.postStateMachineEvent(frame);
    this.nodes.rewardTxt.text = words;
    this.nodes.badgeTxt.text = badge;
    this.isPlain = frame === 'Plain';
  }
  /** A frame holds its words, so they stay where they are. */
  placeWords(place: WordsPlace) {
    const { rewardTxt, badgeTxt, customHolder } = this.nodes;
    const height = rewardTxt.text ? rewardTxt.textRenderer.textBounds.height : 0;
    if (!this.isPlain || place === 'below') return height;
    const { positionX: x, positionY: y } = customHolder.transformModel;
    const { width: side } = customHolder.boundingRect;
    const wordsWidth = place === 'beside' && height ? rewardTxt.textRenderer.textBounds.width + wordsGap : 0;
    this.rootNode.boundingRect = { x, y, width: side + wordsWidth, height: side };
    rewardTxt.visible = wordsWidth > 0;
    badgeTxt.visible = false;
    if (!wordsWidth) return 0;
    rewardTxt.transformModel.setPosition(x + side + wordsGap, y);
    rewardTxt.boundingRect = { x: 0, y: 0, width: wordsWidth, height: side };
    return height;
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
