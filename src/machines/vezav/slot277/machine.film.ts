import type { Next, Scenes } from '#test/machines/scenes';
import { FreeSpinsGift } from './Slot277Config';

const withStars = (sectors: number) => ({ freeSpins: { gift: 0, amount: 0, wilds: 0, sectors } });
const withGift = (gift: FreeSpinsGift): Next => ({
  rule: 'freeSpins',
  state: withStars(0),
  until: ({ results }) =>
    results[0]!.features.some(
      ({ triggerType, values }) => triggerType === 'FREE_SPINS_INFO' && (values[0] as { value: number }).value === gift,
    ),
});

export default {
  boxes: withGift(FreeSpinsGift.Boxes),
  wilds: withGift(FreeSpinsGift.Wilds),
  moreSpins: withGift(FreeSpinsGift.Spins),
  multipliedWins: withGift(FreeSpinsGift.Wins),
  /** Three stars of four are there. */
  superFreeSpins: { rule: 'freeSpins', state: withStars(3) },
} satisfies Scenes;
