import type { ControlNode } from '#engine/nodes/ControlNode';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import * as kit from '../../kit';
import { slot180Scene } from './Slot180.scene';

export class Slot180WinLinesAnimation extends kit.WinLinesAnimationBuilder {}

export class Slot180RegularSpinComponent extends kit.Slot129RegularSpinComponent {
  protected override readonly linesAnimationType = Slot180WinLinesAnimation;
}

/** Also keeps an icon's anticipation as the action without a name. */
export class Slot180IconAnimationsComponent extends kit.IconAnimationsComponent {
  protected override collectAnticipationActions(node: ControlNode, animationName: string) {
    const action = node.collectParallelAction(animationName);
    if (!(action instanceof EmptyIntervalAction)) node.actions.set('', action);
  }
}

/** Explains the jackpots. While spins follow each other by themselves it cannot be opened. */
export class Slot180JackpotButtonComponent extends kit.InfoTooltipComponent {
  constructor(buttonId = 'btn_jackpot') {
    super(buttonId);
  }

  override get showOnStartCondition() {
    return super.showOnStartCondition && this.gameStateMachine.stop.currentResponse.reSpinCount === 0;
  }

  enableTooltip() {
    if (!this.machineEnvironment.slotState.isAutospins) super.enableButton(true);
  }

  protected override enableButton(isEnabled: boolean) {
    if (isEnabled) this.enableTooltip();
    else super.enableButton(false);
  }
}

/** Tells what the ball that has struck the pins pays. */
export class Slot180StrikeComponent extends kit.SlotComponentBase {
  private readonly nodes = kit.slotNodes(slot180Scene);

  async triggerAsync() {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    const { winLines, bet, linesCount } = this.currentResponse;
    const amount = winLines.find(({ lineIndex, isScatter }) => !lineIndex && !isScatter)?.winAmount ?? 0;
    const { strike, strike_txt } = this.nodes;
    strike_txt.text = `${Math.round(amount / (bet.value * linesCount || 1))} x bet`;
    await strike.postStateMachineEventAsync('show', token);
    strike.postStateMachineEvent('default');
  }
}
