import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { runAndForget } from '#core/tasks/tasks';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { betSelectionScene } from './SlotTrain.scene';

/** What one card of the popup offers. */
export interface FeatureBetCard {
  readonly totalBet: number;
  readonly reelCount: number;
}

export class FeatureBetSelectionPopup extends ui(PopupV3Layout, betSelectionScene) {
  readonly selected = new Signal<[place: number]>();

  show(cards: readonly FeatureBetCard[]) {
    for (const [place, node] of this.nodes.cards.entries()) {
      const card = cards[place];
      node.visible = !!card;
      if (!card) continue;
      this.nodes.bet_txt[place]!.text = TypeExtensions.toCommaSeparatedString(card.totalBet);
      this.nodes.reels_txt[place]!.text = `${card.reelCount} reels`;
      this.nodes.chooseBtn[place]!.clicked.add(() => {
        this.selected.emit(place);
        this.dismiss();
      }, this);
    }
  }

  preselect(place: number) {
    this.nodes.cards[place]?.postStateMachineEvent('chosen');
  }
}

/** The indicator opens a popup of all bets, in the place of choosing the next one. */
export abstract class FeatureBetSelectionComponentBase extends kit.FeatureBetComponent {
  protected readonly config = inject(kit.IJackpotPanelConfig);
  protected jackpotNodes: readonly ControlNode[] = [];

  abstract showBetSelectionPopupAsync(token: CancellationToken): Promise<void>;

  protected override onIndicatorPressed() {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    runAndForget(this.showBetSelectionPopupAsync(token), this, 'Could not offer the bets');
  }

  protected onFeatureSelected(featureBetId: number) {
    this.select(featureBetId);
    this.updateJackpotPanel(featureBetId);
  }

  /** Lights the pots that the bet plays for. */
  protected updateJackpotPanel(featureBetId: number) {
    const count = this.config.jackpotPanelMap[featureBetId] ?? this.jackpotNodes.length;
    for (const [index, pot] of this.jackpotNodes.entries()) {
      pot.postStateMachineEvent(index < count ? 'default' : 'dimmed');
    }
  }

  protected onStartCondition() {
    const { freeSpins, reSpinCount } = this.currentResponse;
    return freeSpins.count > 0 || reSpinCount > 0;
  }
}

/** Offers the bets when the machine opens, and whenever the player asks for them. */
export class FeatureBetSelectionComponent extends FeatureBetSelectionComponentBase {
  private readonly isScatterGame = inject(kit.IConditionProvider).getCondition(kit.ConditionConstants.IS_SCATTER);
  private readonly isBonusGame = inject(kit.IConditionProvider).getCondition(kit.ConditionConstants.IS_BONUS);
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly popupController = inject(kit.SlotPopupController);
  private readonly opening = new LockWithCancellation();
  private isOnceOpened = false;
  private isInitialized = false;

  override initialize() {
    super.initialize();
    const panel = kit.requiredNode(this.machineEnvironment.slotScene, ContainerNode, 'jackpot');
    this.jackpotNodes = this.config.jackpotNodeIDs.map((id) => kit.requiredNode(panel, ControlNode, id));
    this.updateJackpotPanel(this.machineEnvironment.betManager.featureBetId);
    this.gameStateMachine.initGame.entered.add(() => this.onInitialize(), this);
  }

  async showBetSelectionPopupAsync(token: CancellationToken) {
    using _opening = this.opening.firstOnly();
    const { betManager, eventAggregator } = this.machineEnvironment;
    using _ = kit.lockForPopup(eventAggregator);
    using popup = await this.controls.createAndInitializeAsync(FeatureBetSelectionPopup, { token });
    const offers = betManager.featureBetValues
      .map((value, id) => ({ id, reelCount: value.reels?.length ?? 0, bet: value.betValue * betManager.featureValue }))
      .sort((one, other) => one.reelCount - other.reelCount);
    popup.show(offers.map(({ reelCount, bet }) => ({ reelCount, totalBet: bet * betManager.linesCount })));
    if (this.isOnceOpened) popup.preselect(offers.findIndex(({ id }) => id === betManager.featureBetId));
    this.isOnceOpened = true;
    popup.selected.add((place) => this.onFeatureSelected(offers[place]!.id), this);
    await this.popupController.showAsyncV3(popup);
  }

  /** Only the first entry counts, and nobody is asked in the middle of a feature. */
  private onInitialize() {
    if (this.isInitialized) return;
    this.isInitialized = true;
    if (!this.onStartCondition() && !this.isScatterGame.isSatisfied() && !this.isBonusGame.isSatisfied()) {
      this.onIndicatorPressed();
    }
  }
}

/** Says nothing during free spins. */
export class FeatureBetGoodFortuneComponent extends kit.GoodFortuneAnimationComponent {
  isFreeSpinMode({ freeSpins }: kit.SpinResponse) {
    return freeSpins.count > 0;
  }

  override isStartByFreeSpins(response: kit.SpinResponse, _previous?: kit.SpinResponse) {
    return response.isScatter && !this.isFreeSpinMode(response);
  }

  override isStartByBonusGame(response: kit.SpinResponse) {
    return super.isStartByBonusGame(response) && !this.isFreeSpinMode(response);
  }

  override isStartByWinAmount(response: kit.SpinResponse) {
    return super.isStartByWinAmount(response) && !this.isFreeSpinMode(response);
  }
}
