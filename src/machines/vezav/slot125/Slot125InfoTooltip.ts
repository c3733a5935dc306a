import type { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { Game } from '#engine/scene/Game';
import * as kit from '../../kit';

/** Leaves the mega jackpot out while the bet is too low for it. */
export class Slot125InfoTooltip extends kit.InfoTooltip {
  constructor(
    game: Game,
    tooltip: ControlNode,
    button: ButtonNode | undefined,
    touchArea: kit.TouchArea | undefined,
    private readonly denominationPanel: { readonly isMegaJackpotActive: boolean },
  ) {
    super(game, tooltip, button, touchArea);
  }

  protected override getTooltipShowAction() {
    return this.denominationPanel.isMegaJackpotActive
      ? super.getTooltipShowAction()
      : this.tooltip.postStateMachineEventAndWait('show_without_mega');
  }

  protected override getTooltipHideAction() {
    return this.denominationPanel.isMegaJackpotActive
      ? super.getTooltipHideAction()
      : this.tooltip.postStateMachineEventAndWait('hide_without_mega');
  }
}
