import { inject } from '#core/di/inject';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { requiredNode } from '../../../framework/components/requiredNode';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { firstPayingIcon, miniSlotJackpotIcon, MiniSlotsConfig } from './miniSlotRecords';

/** Shows what the open mini slot pays, beside it. */
export class MiniSlotPaytable {
  private readonly environment = inject(MachineEnvironment);
  private readonly config = inject(MiniSlotsConfig);
  private wonRow: ControlNode | undefined;

  show(miniSlot: number, position: IPoint) {
    const { betManager } = this.environment;
    const { miniSlotPrizes, jackpotMaximums } = this.config;
    const prizes = [...miniSlotPrizes, jackpotMaximums[miniSlot - 1] ?? 0];
    for (const [index, prize] of prizes.entries()) {
      requiredNode(this.node, TextRendererNode, `prize_txt_${firstPayingIcon + index}`).text =
        TypeExtensions.toCommaSeparatedString(Math.round(prize * betManager.totalFeatureValue));
    }
    this.node.transformModel.position = position;
    this.markWin(undefined);
    this.node.postStateMachineEvent('show');
  }

  hide() {
    this.node.postStateMachineEvent('hide');
  }

  markWin(icon: number | undefined) {
    this.wonRow?.postStateMachineEvent('default');
    this.wonRow = icon === undefined ? undefined : requiredNode(this.node, ControlNode, `prize_${icon}`);
    this.wonRow?.postStateMachineEvent('win');
  }

  isJackpot(icon: number | undefined) {
    return icon === miniSlotJackpotIcon;
  }

  private get node() {
    return requiredNode(this.environment.slotScene, ControlNode, 'mini_slot_paytable');
  }
}
