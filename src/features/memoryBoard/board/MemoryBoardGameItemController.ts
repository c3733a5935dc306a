import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { colorOf } from '#engine/scene/palette';
import { MemoryGameItemState } from '#framework/api/boardGames/memoryBoardRecords';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import { IMemoryBoardGameUiControlFactory } from '../MemoryBoardGameUiControlFactory';
import { type MemoryBoardGameItem, MemoryBoardGameItemReward, MemoryItemRewardType } from '../memoryBoardModels';
import { MemoryBoardGameItemView } from './memoryBoardControls';

const { CLOSED, MATCHED } = MemoryGameItemState;

/** One card of the board. */
export class MemoryBoardGameItemController extends UiController {
  readonly clicked = new Signal<[item: MemoryBoardGameItemController]>();
  itemState = CLOSED;
  reward = new MemoryBoardGameItemReward();
  private readonly memoryBoardGameUiControlFactory = inject(IMemoryBoardGameUiControlFactory);
  private readonly icons = injectIconBuilder(IPlainIconFactory);
  private itemView: MemoryBoardGameItemView | undefined;

  constructor(readonly position: number) {
    super();
  }

  get view() {
    return this.itemView!;
  }

  protected override async onInitializeAsync() {
    const place = { parent: this.canvas, token: this.disposeToken };
    this.itemView = this.owns(
      await this.memoryBoardGameUiControlFactory.createAndInitializeAsync(MemoryBoardGameItemView, place),
    );
    this.view.nodes.itemBtn.clicked.add(() => this.clicked.emit(this), this);
  }

  /** Shows at once how the card lies. A closed card stays hidden until it grows. */
  async setItemAsync(item: MemoryBoardGameItem) {
    await this.setFaceAsync(item);
    if (item.state === CLOSED) this.view.card_Hide();
    else if (item.state === MATCHED) this.view.card_Matched();
    else this.view.card_Open();
  }

  async growAsync(token: CancellationToken) {
    if (this.itemState === CLOSED) await this.view.card_Grow_Async(token);
  }

  /** The player has pressed the card, and the server has not answered yet. */
  turn() {
    this.view.card_Turn();
  }

  close() {
    this.view.card_Closed();
  }

  async openAsync(item: MemoryBoardGameItem, token: CancellationToken) {
    await this.setFaceAsync(item);
    await this.view.card_Open_Async(token);
  }

  async matchAsync(token: CancellationToken) {
    this.itemState = MATCHED;
    await this.view.card_Match_Async(token);
    this.view.card_Matched();
  }

  private async setFaceAsync({ state, reward = new MemoryBoardGameItemReward() }: MemoryBoardGameItem) {
    const { prizeHolder, ground } = this.view.nodes;
    this.itemState = state;
    this.reward = reward;
    prizeHolder.removeAllChildren();
    this.view.jackpot_Hide();
    this.view.sum_Hide();
    if (state === CLOSED) return;
    ground.transformModel.color = colorOf({ of: `${reward.prizeId} card` });
    const { rewardType, skuRewards, prizeId } = reward;
    if (rewardType === MemoryItemRewardType.Jackpot) this.view.jackpot_Show();
    else if (rewardType === MemoryItemRewardType.Coins) this.view.setSum(skuRewards.getCoinsAmountExt(), prizeId);
    else await this.icons.buildIconsAsync(prizeHolder, skuRewards);
  }
}
