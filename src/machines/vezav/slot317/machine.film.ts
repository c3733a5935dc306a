import { first, type Next, type Scenes } from '#test/machines/scenes';

/** The re-spins hold enough for the bonus reel, which has three kinds of stops. */
const bonusReel = (stop: number): Next => ({ rule: 'holdAndSpin', draws: { 20: first(2), 3: stop } });

export default {
  factor: bonusReel(0),
  pot: bonusReel(1),
  coins: bonusReel(2),
  thirdScatter: { rule: 'holdScatter', until: ({ results }) => !!results[1]?.scatter },
} satisfies Scenes;
