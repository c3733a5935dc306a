import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { ChestCloseResult } from './chestMessages';

/** The base of the album's chest popups. However it is closed, its result tells what kind of chest it showed. */
export abstract class ChestSummaryPopup extends PopupV3Layout<ChestCloseResult | undefined> {
  isTutorialChest = false;
  isSpecialItemChest = false;
  isCollapseChosen = false;

  override close(result = new ChestCloseResult()) {
    const { isTutorialChest, isSpecialItemChest, isCollapseChosen } = this;
    super.close(Object.assign(result, { isTutorialChest, isSpecialItemChest, collapseChestChoosed: isCollapseChosen }));
  }
}
