import type { Checkpoint, ProgressiveState, SpinResponse } from '../../core/answers/SpinResponse';

/** The kinds of checkpoints, as the server names them. */
export const CheckpointWinTypes = {
  COLLECT_TOTAL_BET_MULTIPLIER_PRIZE: 'COLLECT_TOTAL_BET_MULTIPLIER_PRIZE',
  COLLECT_COINS_PRIZE_POOL: 'COLLECT_COINS_PRIZE_POOL',
  START_MINI_GAME: 'START_MINI_GAME',
  START_FREE_SPINS: 'START_FREE_SPINS',
} as const;

export type WithProgressives = Pick<SpinResponse, 'progressiveStates'>;

export class ProgressiveStateExtensions {
  static valueAsDouble({ value }: Checkpoint) {
    return Number(value) || 0;
  }

  static isFilled(state: ProgressiveState | undefined) {
    return !!state && state.progressiveSize > 0 && state.currentProgress >= state.progressiveSize;
  }

  static find(response: WithProgressives | undefined, id: number) {
    return response?.progressiveStates?.find((state) => state.id === id);
  }
}
