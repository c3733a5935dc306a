import { GameButtonView } from './GameButtonView';

/** It is toggled while the highest bet is chosen, also when it is disabled. */
export class MaxBetButtonView extends GameButtonView {
  private enabled = true;
  private toggled = false;

  override enable(isEnabled: boolean) {
    this.button.postStateMachineEvent(`${isEnabled ? 'up' : 'dis'}_${this.toggled ? 'tougle_' : ''}max_bet`);
    this.button.disabled = !isEnabled;
    this.enabled = isEnabled;
  }

  setToggleState(isToggled: boolean) {
    this.toggled = isToggled;
    this.enable(this.enabled);
  }
}
