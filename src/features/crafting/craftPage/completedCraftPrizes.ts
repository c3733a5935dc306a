import { LayoutElementTextUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { craftingCpPrize, craftingTipsPrize } from './CompletedCraft.scene';

/** One prize of a cooked dish besides its coins. */
export interface ICompletedCraftPrizeUiControl extends SceneUiControlBase {
  /** The text is shown as it is. */
  setPrizeText(text: string): void;
}

export class CraftingCpPrizeUiControl
  extends ui(LayoutElementTextUiControl, craftingCpPrize)
  implements ICompletedCraftPrizeUiControl
{
  setPrizeText(text: string) {
    this.nodes.amountTxt.text = text;
  }
}
export class CraftingTipsPrizeUiControl
  extends ui(LayoutElementTextUiControl, craftingTipsPrize)
  implements ICompletedCraftPrizeUiControl
{
  setPrizeText(text: string) {
    this.nodes.amountTxt.text = text;
  }
}
