import * as kit from '../../kit';

export const IS_ONE_OF_JACKPOT_PROGRESSION = 'IS_ONE_OF_JACKPOT_PROGRESSION';
export const IS_MODE_EXTRA_SPINS = 'IS_MODE_EXTRA_SPINS';
export const IS_FREE_SPIN_RESULT = 'IS_FREE_SPIN_RESULT';

const progressionModeId = 1;

export class Slot286ConditionRegistrar extends kit.conditionRegistrar({
  [IS_ONE_OF_JACKPOT_PROGRESSION]: ({ freeSpins, freeSpinModeId }) =>
    freeSpins.count > 0 && freeSpinModeId === progressionModeId,
  // A machine that opens with such an answer has still to begin its free spins.
  [IS_MODE_EXTRA_SPINS]: ({ isScatter, currentFreeSpins }, previous) =>
    isScatter && currentFreeSpins > 0 && previous !== undefined,
  [IS_FREE_SPIN_RESULT]: ({ currentFreeSpins }) => currentFreeSpins > 0,
}) {}
