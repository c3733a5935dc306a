import type { JackpotPoolBetInfo, JackpotPoolName, JackpotPoolState } from '#app/topPanel/jackpot/jackpotPools';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { jackpotEligibility } from '../Jackpot.scene';
import { metalOfPool } from '../jackpotMetals';

/** What one card of the popup says of its pool, and whether its bet can be made. */
export class JackpotEligibilityButtonState {
  constructor(
    readonly buttonStateAction: () => void,
    readonly buttonText: string,
    readonly poolText: string,
    /** The note with the level, while that is missing. */
    readonly tooltipObject: ControlNode<'Hide' | 'Show'> | undefined,
    readonly isAvailable = true,
  ) {}
}

/** Closes with the total bet that the player has chosen, or with 0. */
export class JackpotEligibilityPopup extends ui(PopupV3Layout<number>, jackpotEligibility, {
  closeClicked: 'closeBtn',
}) {
  override defaultResult = 0;
  readonly betClicked = new Signal<[place: number]>();

  override initializeComponents() {
    for (const [place, button] of this.nodes.betBtns.entries()) {
      button.clicked.add(() => this.betClicked.emit(place), this);
    }
    this.closeClicked.add(this.dismiss, this);
  }

  showCard(place: number, name: string, state: JackpotEligibilityButtonState) {
    const { cards, cardNames, poolTexts, betTexts } = this.nodes;
    cards[place]?.postStateMachineEvent('Show');
    cardNames[place]!.text = name;
    poolTexts[place]!.text = state.poolText;
    betTexts[place]!.text = formatComposite(betTexts[place]!.text, state.buttonText);
    state.tooltipObject?.postStateMachineEvent('Show');
    state.buttonStateAction();
  }
}

/** Asks for a bet that can win the jackpots. */
export class JackpotEligibilityPopupController extends popup({ view: JackpotEligibilityPopup }) {
  constructor(
    private readonly pools: readonly JackpotPoolState[],
    private readonly bets: readonly JackpotPoolBetInfo[],
    private readonly prizesGrew: Signal,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, bets } = this;
    const { betBtns, levels, levelTexts } = view.nodes;
    for (const [place, { poolName, bet, isAvailable, availableFromLevel }] of bets.entries()) {
      const button = betBtns[place];
      if (!button) break;
      levelTexts[place]!.text = formatComposite(levelTexts[place]!.text, availableFromLevel);
      view.showCard(
        place,
        metalOfPool(poolName),
        new JackpotEligibilityButtonState(
          () => button.postStateMachineEvent(isAvailable ? 'Up' : 'Dis'),
          TypeExtensions.toCommaSeparatedString(bet),
          this.prizeText(poolName),
          isAvailable ? undefined : levels[place],
          isAvailable,
        ),
      );
    }
    this.owns(this.prizesGrew.add(this.showPrizes, this));
    view.betClicked.add((place) => view.close(bets[place]?.isAvailable ? bets[place].bet : 0), this);
  }

  /** The bar behind the popup shows the same sums. */
  private showPrizes() {
    for (const [place, { poolName }] of this.bets.entries()) {
      const text = this.view.nodes.poolTexts[place];
      if (text) text.text = this.prizeText(poolName);
    }
  }

  private prizeText(pool: JackpotPoolName) {
    const prize = this.pools.find(({ name }) => name === pool)?.prize ?? 0;
    return TypeExtensions.toCommaSeparatedString(Math.floor(prize));
  }
}
