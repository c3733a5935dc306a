import type { Next, Scenes } from '#test/machines/scenes';
import { BONUS_REEL_PRIZE, coinsPrize, freeSpinsPrize, jackpotPrizes, seriesToSuper } from './Slot320Config';

/** The re-spins end with one of these prizes of the bonus reel. */
const bonusReel = (...icons: readonly number[]): Next => ({
  rule: 'holdAndSpin',
  until: ({ results }) =>
    results
      .flatMap(({ features }) => features)
      .some(
        ({ triggerType, values }) =>
          triggerType === BONUS_REEL_PRIZE && icons.includes((values as { icon: number }[])[0]!.icon),
      ),
});

export default {
  coins: bonusReel(coinsPrize),
  freeSpinsOfReel: bonusReel(freeSpinsPrize),
  pot: bonusReel(...jackpotPrizes),
  // The next series at a total bet of 200 is a super one.
  superReSpins: { ...bonusReel(...jackpotPrizes), state: { superSeries: { 200: seriesToSuper - 1 } } },
} satisfies Scenes;
