import { playerState } from './Player';

/** What the player has completed, and what each has paid. The profile shows a badge for each. */
export const badges = playerState('badges', () => ({
  earned: [] as { readonly at: number; readonly coins: number }[],
}));
