import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ControlNode } from '#engine/nodes/ControlNode';
import { formatComposite } from '#engine/text/numericPattern';
import { ISlotSceneProvider } from '../../core/game/SlotSceneProvider';
import { requiredNode } from '../requiredNode';

export interface IFreeSpinCounterConfig {
  readonly counterComponentName: string;
  /** "{0}" stands for the number. */
  readonly counterStateFormat: string;
  /** By game zone, the reel engine of its free spins. */
  readonly freeSpinsIndexMapping?: ReadonlyMap<number, number>;
}
export const IFreeSpinCounterConfig = service<IFreeSpinCounterConfig>('IFreeSpinCounterConfig');

/** A counter that has a state of its scene for each number. */
export class FreeSpinCounterPanel {
  private readonly slotSceneProvider = inject(ISlotSceneProvider);
  private readonly config = inject(IFreeSpinCounterConfig);

  disablePanel() {
    this.panel.postStateMachineEvent('default');
  }

  setPanelState(value: number) {
    this.panel.postStateMachineEvent(formatComposite(this.config.counterStateFormat, value));
  }

  private get panel() {
    return requiredNode(this.slotSceneProvider.slotScene, ControlNode, this.config.counterComponentName);
  }
}
