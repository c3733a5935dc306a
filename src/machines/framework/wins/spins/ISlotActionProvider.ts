import { service } from '#core/di/service';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';

/** A machine's own action for a step of the spin. It is registered under one of the names below. */
export interface ISlotActionProvider {
  getAction(): AbstractAction;
}
// Unprovided: only machines with an action of their own register one.
export const ISlotActionProvider = service<ISlotActionProvider>('ISlotActionProvider');

export const SlotActionNames = {
  START_REGULAR_SPIN: 'START_REGULAR_SPIN',
  START_FREE_SPIN: 'START_FREE_SPIN',
  SCATTER: 'SCATTER',
} as const;
