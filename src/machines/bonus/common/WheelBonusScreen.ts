import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { requiredNode } from '../../framework/components/requiredNode';
import { wheelWithTexts } from '../../framework/components/wheels/PrizeWheelComponent';
import { type WheelSpinConfig, WheelSpinPhaseBuilder } from '../../framework/components/wheels/wheelPhases';
import { BonusScreen } from './BonusScreen';
import { BonusWheelProcessController, WheelTickSoundHandler } from './wheelMotion';

/** The base of the screens that have a `wheelField`. */
export abstract class WheelBonusScreen extends BonusScreen {
  protected readonly wheelNode = requiredNode(this.rootNode, ControlNode, 'wheel');
  private readonly spinButton = requiredNode(this.rootNode, ButtonNode, 'spinBtn');
  private readonly ticks = new WheelTickSoundHandler(requiredNode(this.rootNode, ControlNode, 'wheel_sounds'));

  /** Writes the items on the sectors, in their order. */
  createWheel(
    items: readonly (readonly [id: number, words: string])[],
    config: WheelSpinConfig,
    plan = new WheelSpinPhaseBuilder(),
  ) {
    this.hidePrize();
    this.spinButton.visible = false;
    const wheel = wheelWithTexts(
      this.wheelNode,
      items.map(([, words]) => words),
      plan.build(config),
    );
    wheel.sectorChanged.add(this.ticks.onSectorChanged, this.ticks);
    return new BonusWheelProcessController(
      wheel,
      items.map(([id]) => id),
      this.wheelNode,
    );
  }

  async waitForSpinAsync(token: CancellationToken) {
    this.hidePrize();
    this.spinButton.visible = true;
    await this.pressAsync([this.spinButton], token);
    this.spinButton.visible = false;
  }

  /** Shows what was won across the wheel. */
  showPrizeAsync(words: string, token: CancellationToken) {
    this.setText('wheel_win_txt', words);
    this.hidePrize();
    return this.wheelNode.postStateMachineEventAsync('win', token);
  }

  hidePrize() {
    this.wheelNode.postStateMachineEvent('default');
  }

  async showWinPanelAsync(amount: number, token: CancellationToken) {
    this.setWinText(amount);
    await this.showPrizeAsync(TypeExtensions.toCommaSeparatedString(amount), token);
  }
}
