import { ViewController } from '#app/ui/controllers/ViewController';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { ScratchItemType } from '../data/ScratchCardApi';
import { ScratchItemUiControl } from './ScratchCardPopupUiControl';

/** One square. It is covered until it shows its reward. */
export class ScratchItemController extends ViewController<ScratchItemUiControl> {
  readonly itemClicked = new Signal<[square: ScratchItemController]>();
  isItemScratched = false;
  /** What the player has scratched. */
  amount = 0;

  constructor(readonly type: ScratchItemType) {
    super({ view: ScratchItemUiControl });
  }

  protected override async onInitializeAsync() {
    const { view, type } = this;
    if (type === ScratchItemType.Multiplier) view.foil_Multiplier();
    view.itemClicked.add(() => this.itemClicked.emit(this), this);
  }

  setCanBeScratched(canBeScratched: boolean) {
    if (canBeScratched && !this.isItemScratched) this.view.itemBtn_Up();
    else this.view.itemBtn_Dis();
    if (canBeScratched) this.view.turn_Now();
    else this.view.turn_NotNow();
  }

  async scratchAsync(amount: number, token: CancellationToken) {
    this.isItemScratched = true;
    this.amount = amount;
    this.show(amount);
    await this.view.square_Scratch_Async(token);
    this.view.square_Scratched();
  }

  async setRewardWithMissingAnimationAsync(amount: number, token: CancellationToken) {
    this.show(amount);
    await this.view.square_Missing_Async(token);
  }

  async showPickedAsync(token: CancellationToken) {
    await this.view.square_Picked_Async(token);
  }

  private show(amount: number) {
    const isMultiplier = this.type === ScratchItemType.Multiplier;
    // "5K" stands beside "15K".
    this.view.nodes.amountText.text = isMultiplier ? `x${amount}` : TypeExtensions.toShortenedStringFloat(amount, 3);
  }
}
