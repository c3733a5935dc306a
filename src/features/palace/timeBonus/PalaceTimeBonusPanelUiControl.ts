import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { HOUR, MINUTE, SECOND, twoDigits } from '#core/dates';
import { Signal } from '#core/signals/Signal';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PalaceTimeBonusPromoState } from '../data/palaceTypes';
import { hearEvent } from '../screen/hearEvent';
import { palaceTimeBonusPanel, palaceTimeBonusTooltip } from './PalaceTimeBonus.scene';

export class PalaceTimeBonusPanelUiControl extends ui(SceneUiControlBase, palaceTimeBonusPanel, {
  claimClicked: 'claimBtn',
  retryClicked: 'retryBtn',
  infoClicked: 'infoBtn',
}) {
  /** The paid coins have left the counter. */
  readonly counterReady = new Signal();

  override initializeComponents() {
    super.initializeComponents();
    hearEvent(this.nodes.counterStates, 'counterReady', () => this.counterReady.emit());
  }

  get tooltipHolder() {
    return this.nodes.tooltipHolder;
  }

  get upgradeRewardDuration() {
    return Math.trunc(this.nodes.counter.getStateActionDuration('ANIM'));
  }

  /** The hours run on beyond a day. */
  updateTimer(milliseconds: number) {
    const { hoursText, minutesText, secondsText } = this.nodes;
    hoursText.text = twoDigits(Math.trunc(milliseconds / HOUR));
    minutesText.text = twoDigits(Math.trunc((milliseconds % HOUR) / MINUTE));
    secondsText.text = twoDigits(Math.trunc((milliseconds % MINUTE) / SECOND));
  }

  setCoinsAmount(amount: number) {
    this.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(amount);
  }

  setRetryState() {
    this.counterStates_Retry();
    this.chestStates_Closed();
  }

  showRibbon(state: PalaceTimeBonusPromoState, isAnimated: boolean) {
    if (state === PalaceTimeBonusPromoState.Express) {
      this.nodes.rapidRibbon.postStateMachineEvent(isAnimated ? 'Show' : 'On');
    } else {
      this.nodes.duplexRibbon.postStateMachineEvent(isAnimated ? 'Show' : 'On');
    }
  }

  setMultiplier(state: PalaceTimeBonusPromoState, value: number) {
    const { rapidText, duplexText } = this.nodes;
    if (state === PalaceTimeBonusPromoState.Express) rapidText.text = `Express x${value}`;
    else duplexText.text = `Mega x${value}`;
  }

  hideRibbons() {
    this.rapidRibbon_Hide();
    this.duplexRibbon_Hide();
    this.statesBtnInfo_Hide();
  }

  protected override onDisposing() {
    this.counterReady.clear();
    super.onDisposing();
  }
}

export class PalaceTimeBonusTooltipUiControl extends ui(SceneUiControlBase, palaceTimeBonusTooltip) {}
