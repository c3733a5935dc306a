import type { ControlNode } from '#engine/nodes/ControlNode';
import { BonusGameControllerBase } from './BonusGameControllerBase';
import type { BonusScreen } from './BonusScreen';

/** The state of an item, and its words. */
type Pick = readonly [state: string, words: string];
export type PickScreen = BonusScreen & { readonly nodes: { readonly items: readonly ControlNode[] } };

/** A game whose items are picked until the server closes it. Usually one that says "COLLECT" ends it. */
export abstract class PickUntilCollectControllerBase extends BonusGameControllerBase<PickScreen> {
  /** Returns the state and the words of each pick so far. At the end those of the other items may follow. */
  protected abstract getPicks(): Pick[];

  protected getHint() {
    return 'Pick until you find COLLECT';
  }

  protected async performBonusAsync() {
    const { view, stateController: state, stopToken: token } = this;
    for (let shownCount = 0; ;) {
      view.setHint(this.getHint());
      const { userChoices } = state.response;
      const picks = this.getPicks();
      for (; shownCount < userChoices.length; shownCount++) {
        view.showItem(view.nodes.items[userChoices[shownCount]]!, ...picks[shownCount]!);
      }
      view.setWinText(state.bonusWinSum);
      if (state.isGameOver) return this.showRestAsync(picks.slice(shownCount));
      await state.playAsync(await view.pickAsync(view.nodes.items, token), token);
    }
  }

  /** What the other items have hidden is shown pale. */
  private async showRestAsync(hidden: readonly Pick[]) {
    const { userChoices } = this.stateController.response;
    const others = this.view.nodes.items.filter((_, index) => !userChoices.includes(index));
    if (hidden.length) await this.waitAsync(700);
    for (const [index, [state, words]] of hidden.entries()) this.view.showItem(others[index]!, `${state}_dim`, words);
    await this.waitAsync(1500);
  }
}
