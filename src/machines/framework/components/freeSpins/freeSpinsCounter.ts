import { service } from '#core/di/service';
import type { ControlNode } from '#engine/nodes/ControlNode';

/** Finds the machine's own counter of free spins. Its scene has `counterPanel('Free spins', 'count_txt')` for it. */
export interface IFreeSpinsCounterObjectProvider {
  getCounterObject(): ControlNode;
}
export const IFreeSpinsCounterObjectProvider = service<IFreeSpinsCounterObjectProvider>(
  'IFreeSpinsCounterObjectProvider',
);

export interface IFreeSpinsCounterController {
  setStartFreeSpins(): void;
  updateCurrentFreeSpins(): void;
  setShowState(): void;
  setDefaultState(): void;
}
export const IFreeSpinsCounterController = service<IFreeSpinsCounterController>('IFreeSpinsCounterController');
