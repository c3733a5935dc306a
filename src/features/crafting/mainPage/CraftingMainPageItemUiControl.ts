import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { ColorTools } from '#engine/graphics/math/ColorTools';
import { CraftItemCompletionStates } from '../data/craftingEnums';
import { craftingMainPageItem } from './CraftingMainPage.scene';

/** What a card shows beside the dish. */
export enum DishCardContent {
  WithPoints = 1,
  /** While there are no cooking points. */
  NameOnly = 2,
}

const pale = ColorTools.fromRgb(0x8d87a8, 255);
const plain = ColorTools.fromRgb(0xffffff, 255);
const intros = ['Intro1', 'Intro2', 'Intro3', 'Intro4'] as const;

/** A dish on the counter of a truck. */
export class CraftingMainPageItemUiControl extends ui(LayoutElementUiControl, craftingMainPageItem, {
  craftClicked: 'craftBtn',
}) {
  setData(
    name: string,
    progress: number,
    completionState: CraftItemCompletionStates,
    isSpecial: boolean,
    isOrdered: boolean,
  ) {
    const { nodes } = this;
    const canCook = progress === 1 || completionState === CraftItemCompletionStates.CanBeCraftedWithBuying;
    if (progress === 1) this.craftBtnTypes_Prepare();
    else if (canCook) this.craftBtnTypes_PrepareWithPantry();
    if (progress === 1) this.readyStates_Ready();
    nodes.dishHolder.transformModel.color = canCook ? plain : pale;
    nodes.progressBar.numeric.value = progress;
    nodes.nameText.text = isSpecial ? '' : name.toUpperCase();
    nodes.specialNameText.text = isSpecial ? name.toUpperCase() : '';
    if (isSpecial) {
      this.craftItemStates_StaticSpecial();
      this.specialStates_Show();
    } else {
      if (isOrdered) this.orderedStates_Show();
      this.craftItemStates_Empty();
    }
  }

  /** Only a special dish shows it. */
  setSpecialTimeLeft(left: number | undefined) {
    if (left === undefined) return this.specialTimeStates_Hide();
    this.specialTimeStates_Show();
    const text = shortTime(left);
    if (this.nodes.specialTimeText.text !== text) this.nodes.specialTimeText.text = text;
  }

  /** How many of its ingredients the player has, and what cooking it brings. */
  setDetails(available: number, necessary: number, points: number, wasCooked: boolean) {
    this.nodes.countText.text = `${available} / ${necessary}`;
    this.nodes.pointsText.text = `+${points}`;
    if (wasCooked) this.cookedStates_Show();
  }

  /** The cards come one after the other; the first has the position 1. */
  async playIntroAnimationAsync(position: number, content: DishCardContent, token?: CancellationToken) {
    const intro = intros[position - 1] ?? 'Intro1';
    await whenAll([
      this[`craftItemStates_${intro}_Async`](token),
      content === DishCardContent.NameOnly ? undefined : this.completionIndicators_Default_Async(token),
    ]);
  }
}
