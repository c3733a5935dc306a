import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { MessagePopup } from '../../common/popups/MessagePopup';
import { petCompleteFeature, petFeatureSummary, petTutorial, petWashMeSummary } from './PetPopups.scene';

/** Shows the pictures of its pages in their order. */
export class PetTutorialPopupUiControl extends ui(PopupV3Layout<void>, petTutorial) {
  createTutorialPages(images: readonly AbstractNode[]) {
    const { pageHolder } = this.nodes;
    for (const image of images) {
      const { width, height } = image.boundingRect;
      const side = pageHolder.boundingRect.width;
      image.transformModel.setScale(side / Math.max(1, width, height));
      pageHolder.addChild(image);
    }
  }
}

export class PetWashMeSummaryUiControl extends ui(PopupV3Layout<void>, petWashMeSummary) {
  override initializeComponents() {
    super.initializeComponents();
    this.nodes.collectBtn.clicked.add(this.dismiss, this);
  }

  setCoinsAmount(coins: number) {
    this.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(coins);
  }
}

export class PetFeatureSummaryUiControl extends ui(PopupV3Layout<void>, petFeatureSummary) {
  private readonly levelPattern = this.nodes.levelText.text;

  override initializeComponents() {
    super.initializeComponents();
    this.nodes.okBtn.clicked.add(this.dismiss, this);
  }

  setPetLevel(level: number) {
    this.nodes.levelText.text = formatComposite(this.levelPattern, level);
  }
}

export class PetCompleteFeaturePopupUiControl extends ui(MessagePopup, petCompleteFeature) {}
