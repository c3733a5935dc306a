import { ui } from '#app/ui/controls/ui';
import { Popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { freeSpinsChoiceScene } from './Slot261.scene';

export class Slot261ScatterItem {
  constructor(
    public freeSpinsAmount = 0,
    public wildsCount = 0,
  ) {}
}

export class Slot261ScatterItemsProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);

  getData() {
    return kit.SpinResponseFeatureExtensions.getMiniGameFreeSpinsFeature(this.responseProvider.current).map(
      ({ freeSpinsAmount, wildsAmount }) => new Slot261ScatterItem(freeSpinsAmount, wildsAmount),
    );
  }
}

/** Closes with the place of the chosen item. */
export class Slot261ChoicePopup extends ui(PopupV3Layout<number>, freeSpinsChoiceScene) {
  override defaultResult = 0;

  setItems(items: readonly Slot261ScatterItem[]) {
    for (const [index, card] of this.nodes.cards.entries()) {
      const item = items[index];
      card.visible = !!item;
      if (!item) continue;
      this.nodes.spins[index]!.text = String(item.freeSpinsAmount);
      this.nodes.wilds[index]!.text = item.wildsCount === 1 ? '1 wild' : `${item.wildsCount} wilds`;
      this.nodes.chooseBtn[index]!.clicked.add(() => this.close(index), this);
    }
  }
}

export class Slot261ChoicePopupController extends Popup<Slot261ChoicePopup> {
  constructor(private readonly items: readonly Slot261ScatterItem[]) {
    super({ view: Slot261ChoicePopup });
  }

  protected override async onInitializeAsync() {
    this.view.setItems(this.items);
  }
}

/** The player chooses between many free spins and many walking wilds. */
export class Slot261ScatterGameController extends kit.ScatterGameControllerBase {
  private readonly itemsProvider = inject(Slot261ScatterItemsProvider);
  private readonly wonWilds = inject(kit.Slot261RandomWalkingIconsDataProvider);

  protected async chooseAsync(token: CancellationToken) {
    const items = this.itemsProvider.getData();
    if (!items.length) return;
    const choice = (await this.openPickAsync(token, Slot261ChoicePopupController, items)) ?? 0;
    await this.claimAsync(choice);
    this.wonWilds.count = items[choice]!.wildsCount;
  }
}
export { Slot261ScatterGameController as ISlot261ScatterGameController };

export class Slot261ScatterStateController extends kit.callInState(
  kit.GameStateMachineStates.SCATTER,
  Slot261ScatterGameController,
  (controller, token) => controller.playAsync(token),
) {}
