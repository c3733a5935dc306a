import {
  box,
  column,
  container,
  label,
  picture,
  row,
  series,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { board, items, lamp, soundIn, withDim } from '../../Bonus.scene';
import { range } from '../../models/lists';

/** The holders take the sparkles of the step that was climbed last. */
const step = (index: number) => {
  const holder = (id: string) => container({}).with({ id, size: [300, 34], pin: 'center' });
  return states(['default', 'lit'], {
    [`gold ${index}`]: picture('pill', { size: [300, 34], pin: 'center', tint: 'go', shownIn: ['lit'] }),
    [`value${index}`]: text('0', { id: 'value', size: [200, 30], pin: 'center', fontSize: 22 }),
    crown: thing(index < 4 ? 'coin' : 'crown', 28, { pin: 'left', at: [14, 0] }),
    ...(index < 4
      ? { [`holder${index}`]: holder('sparkles_14_holder') }
      : {
          [`jackpot_${index}_top`]: container({ [`holder${index}`]: holder('sparkles_59_holder') }).with({
            size: [300, 34],
            pin: 'center',
          }),
        }),
  }).with({ look: 'pill', size: [300, 34] });
};
const sparkles = (width: number, height: number) =>
  timed({ default: 0, anim: 900 }, { nodes: { stars: sparks({ size: [width, height], shownIn: ['anim'] }) } }).with({
    size: [width, height],
    at: [0, 0],
  });

const topStep = 9;
export const ladderBoard = board(
  'ladder/board',
  'Jackpot Ladder',
  'One balloon takes you higher!',
  { collect: lamp('money bag', 38, ['on']) },
  {
    ladder: column(
      { gap: 3 },
      Object.fromEntries(
        range(topStep)
          .reverse()
          .map((index) => [`jackpot_${index}`, step(index)]),
      ),
    ),
    ...items(2, 2, { size: [190, 220], cover: 'balloon', ...withDim({ up: 'rocket', collect: 'money bag' }) }),
  },
  {
    sparkles_14: sparkles(300, 34),
    sparkles_59: sparkles(300, 60),
    win_sound: soundIn('step_win', Object.fromEntries(range(topStep + 1).map((steps) => [`win_${steps}`, 0]))),
  },
);

const tokens = { mini: 'green heart', minor: 'blue heart', major: 'purple heart', grand: 'red heart', mega: 'crown' };

export const jackpotBoards = range(3).map((round) => {
  const kinds = Object.entries(tokens).slice(round, round + 3);
  const { won, missed } = withDim(Object.fromEntries(kinds));
  const panels = kinds.map(([name, of]) => [
    `panel ${name}`,
    column(
      { look: 'tile', tint: 'panel', size: [190, 106], gap: 2 },
      {
        name: label(name.toUpperCase(), { fontSize: 20 }),
        [`${name}_prize`]: text('0', { size: [170, 30], fontSize: 26, color: 'gold' }),
        marks: row({}, { [`${name} marks`]: series(`${name}_{0}`, 3, lamp(of, 32, ['on']), 1) }),
      },
    ),
  ]);
  return board(
    `jackpots${round}/board`,
    'Jackpot Vault',
    'Match 3 of a kind! SUPER ones pay more.',
    {
      bet: column(
        { look: 'pill', size: [184, 42], gap: 0 },
        {
          words: label('For your average bet:', { fontSize: 14, size: [164, 17] }),
          average_bet: text('0', { fontSize: 18, size: [164, 21], color: 'gold' }),
        },
      ),
    },
    {
      panels: column({ gap: 6 }, Object.fromEntries(panels)),
      line0: states(['default', 'super'], {
        regular: box(
          { pin: 'center', shownIn: ['default'] },
          items(
            16,
            4,
            {
              size: [132, 78],
              cover: 'locked',
              won: { ...won, ...Object.fromEntries(kinds.map(([name, of]) => [`${name}_super`, of])) },
              missed: {
                ...missed,
                ...Object.fromEntries(kinds.map(([name, of]) => [`${name}_super_dim`, `${of}: SUPER`])),
              },
            },
            'item{0}',
          ),
        ),
        extra: column(
          { pin: 'center', shownIn: ['super'] },
          {
            words: picture({ words: 'SUPER BONUS' }, { size: [400, 70] }),
            ...items(5, 5, { size: [102, 130], cover: 'glowing star', won: { factor: 'money bag' } }, 'item{0}', 16),
          },
        ),
      }).with({ size: [560, 340] }),
    },
  );
});

export const arenaBoard = board(
  'arena/arena',
  'The Arena',
  'Choose a stadium!',
  {},
  items(3, 3, { size: [230, 240], cover: 'stadium', won: { show: 'crossed swords' } }, 'Table_{0}'),
);
const dims = (kind: string, count: number, of: string) =>
  Object.fromEntries(range(count).map((index) => [`${kind}_dim_${index}`, of]));
export const tableBoards = ['shield', 'leopard', 'amphora'].map((cover, table) =>
  board(
    `arena/table${table}`,
    'The Arena',
    'Pick until you meet the lion!',
    {},
    items(12, 4, {
      size: [180, 106],
      cover,
      won: { win: 'money bag', lose: 'lion' },
      missed: { ...dims('win', 3, 'coin'), ...dims('lose', 4, 'lion') },
    }),
  ),
);
