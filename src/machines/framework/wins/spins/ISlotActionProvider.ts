import { service } from '#core/di/service';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';

/** A machine's own action for a step of the spin. It is registered under one of the names below. */
export interface ISlotActionProvider {
  getAction(): AbstractAction;
}
// Only machines with an action of their own register one.
export const ISlotActionProvider = service<ISlotActionProvider>('ISlotActionProvider');

export const SlotActionNames = {
  START_REGULAR_SPIN: 'START_REGULAR_SPIN',
  START_FREE_SPIN: 'START_FREE_SPIN',
  RE_SPIN_START: 'RE_SPIN_START',
  SCATTER: 'SCATTER',
} as const;

/** The keys of a machine's own stop actions. The regular one serves all spins but the re-spins that have their own. */
export enum SpinType {
  Regular = 'Regular',
  ReSpin = 'ReSpin',
}
