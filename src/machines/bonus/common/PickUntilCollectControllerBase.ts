import type { ControlNode } from '#engine/nodes/ControlNode';
import { BonusGameControllerBase } from './BonusGameControllerBase';
import type { BonusScreen } from './BonusScreen';

export type PickScreen = BonusScreen & { readonly nodes: { readonly items: readonly ControlNode[] } };

/** A game whose items are picked until the server closes it. Usually one that says "COLLECT" ends it. */
export abstract class PickUntilCollectControllerBase extends BonusGameControllerBase<PickScreen> {
  /** Returns the state and the words of each pick so far. */
  protected abstract getPicks(): (readonly [state: string, words: string])[];
  protected getHint() {
    return 'Pick until you find COLLECT';
  }

  protected async performBonusAsync() {
    const { view, stateController: state, stopToken: token } = this;
    for (let shownCount = 0; ;) {
      view.setHint(this.getHint());
      for (const picks = this.getPicks(); shownCount < picks.length; shownCount++)
        view.showItem(view.nodes.items[state.response.userChoices[shownCount]]!, ...picks[shownCount]!);
      view.setWinText(state.bonusWinSum);
      if (state.isGameOver) return this.waitAsync(1500);
      await state.playAsync(await view.pickAsync(view.nodes.items, token), token);
    }
  }
}
