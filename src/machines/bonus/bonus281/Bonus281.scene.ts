import {
  box,
  column,
  container,
  label,
  picture,
  row,
  series,
  sound,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bonusBoard } from '../common/Bonuses.scene';
import { pickItem } from '../minigame/Bonus.scene';

const whole = { size: [74, 74], pin: 'center' } as const;
const tile = states(['static', 'static_dim', 'empty', 'empty_dim', 'win', 'win_dim'], {
  ground: picture('tile', { ...whole, tint: 'raised' }),
  lit: picture('tile', { ...whole, tint: 'accent', shownIn: ['win', 'empty'] }),
  shade: picture('tile', { ...whole, tint: 'dusk', shownIn: ['static_dim', 'empty_dim', 'win_dim'] }),
  reward: states(['no_prize', 'prize_1', 'prize_2'], {
    coins: thing('coin', 40, { pin: 'center', shownIn: ['prize_1'] }),
    jackpot: thing('trophy', 40, { pin: 'center', shownIn: ['prize_2'] }),
  }).with({ size: [40, 40], pin: 'top', at: [0, 5], shownIn: ['static', 'static_dim', 'win', 'win_dim'] }),
  rewardValue: text('', {
    size: [70, 24],
    fontSize: 18,
    pin: 'bottom',
    shownIn: ['static', 'static_dim', 'win', 'win_dim'],
  }),
  characterHolder: container({}).with({ size: [74, 74], at: [0, 0] }),
}).with({ size: [74, 74] });

const arrows = { up: 'up arrow', right: 'right arrow', down: 'down arrow', left: 'left arrow' };
const moves = Object.keys(arrows);
const falls = moves.map((move) => `${move}_lose`);
const choice = pickItem({
  size: [74, 62],
  cover: 'lotus',
  won: { ...arrows, lose: 'water wave' },
  missed: { dim: 'lotus' },
  more: {
    lure: timed(
      { rest: 0, idle: 700 },
      { nodes: { glitter: thing('sparkles', 48, { pin: 'center', shownIn: ['idle'], motion: 'springIn' }) } },
    ).with({ size: [48, 48], pin: 'center', shownIn: ['default'] }),
  },
});

export const bonus281Scene = bonusBoard('SlotBonuses/Bonus{281}/bonusGame.object', 'FROG HOP', 'go', {
  board: box({ columns: 5, gap: 6 }, { tiles: series('tile_{0}', 25, tile) }),
  side: column(
    { gap: 8 },
    {
      pots: box(
        { columns: 2, gap: 6 },
        { jackpots: series('jackpot_{0}', 4, text('MINI 0', { size: [156, 24], fontSize: 18, color: 'gold' })) },
      ),
      meter: row(
        { look: 'pill', size: [320, 44], gap: 8 },
        {
          words: label('Hops', { fontSize: 20, color: 'quiet' }),
          progressText: text('0 / 9', { size: [100, 32], fontSize: 26, color: 'gold' }),
          goal: thing('trophy', 34),
        },
      ),
      choices: box({ columns: 4, gap: 6 }, { buttons: series('button_{0}', 16, choice) }),
    },
  ),
  character: timed(
    { start: 0, ...Object.fromEntries([...moves, ...falls].map((state) => [state, 400])) } as Record<string, number>,
    {
      nodes: {
        frog: thing('frog', 64, { pin: 'center', shownIn: ['start', ...moves], motion: 'pulse', movesIn: moves }),
        splash: thing('sweat droplets', 64, { pin: 'center', shownIn: falls, motion: 'springIn' }),
      },
    },
  ).with({ size: [74, 74], at: [0, 0] }),
  particle: sprite({ of: 'glowing star' }, { size: [48, 48], at: [0, 0] }),
  prizesSound: states(['default', 'prize_1', 'prize_2'], {
    chime: sound().with({ shownIn: ['prize_1', 'prize_2'] }),
  }).with({ at: [0, 0] }),
});
