import { UiController } from '#app/ui/controllers/UiController';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { CraftingCraftPageScreenUiControl } from './CraftingCraftPageScreenUiControl';

/** The arrows and dots that lead to the other trucks. A single truck needs none. */
export class CraftPageNavigationController extends UiController {
  constructor(private readonly view: CraftingCraftPageScreenUiControl) {
    super();
  }

  updateNavigation(hasSeveral: boolean) {
    const { leftButtonAnimStates, rightButtonAnimStates, dotsStatesAnim } = this.view.nodes;
    const all = [leftButtonAnimStates, rightButtonAnimStates, dotsStatesAnim];
    if (!hasSeveral) {
      for (const states of all) states.postStateMachineEvent('Hide');
    } else if (!leftButtonAnimStates.isInState('Intro')) {
      this.runAndForget(this.view.playNavigationUiIntroAnimationAsync(this.disposeToken), 'Could not show the arrows');
    }
  }

  async playOutroAnimationAsync(hasSeveral: boolean, token?: CancellationToken) {
    if (hasSeveral) await this.view.playNavigationUiOutroAnimationAsync(token);
  }
}
