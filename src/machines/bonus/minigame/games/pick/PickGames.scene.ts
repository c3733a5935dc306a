import { row, scene, series, sparks } from '#engine/scene/contract';
import { board, counter, flyers, items, lamp, withDim } from '../../Bonus.scene';

const picksLeft = { picks: counter('Picks', 'picks_left') };

export const pickBoard = board(
  'pick/board',
  'Pick a Gift',
  'Every gift hides coins!',
  picksLeft,
  items(12, 4, { size: [180, 106], cover: 'wrapped gift', won: { win: 'money bag' }, missed: { dim: 'coin' } }),
);

export const rapidFireBoard = board(
  'round/board',
  'Rapid Fire',
  'Find five flames!',
  { picks: counter('', 'picks_left', 'backhand index pointing up') },
  items(20, 5, {
    size: [146, 78],
    cover: 'firecracker',
    ...withDim({ up_1: 'fire', up_2: 'backhand index pointing up', up_3: 'coin' }),
  }),
  flyers('part_coins'),
);
export const rapidFireEffect = scene({
  path: 'slot/bonus/round/{coins}.object',
  args: ['picks', 'rapid_fire'],
  size: [146, 78],
  nodes: { stars: sparks({ size: [146, 78] }) },
});

const matching = (
  path: string,
  title: string,
  count: number,
  columns: number,
  cover: string,
  kinds: Record<string, string>,
) =>
  board(
    path,
    title,
    'Match three of a kind!',
    {},
    {
      prizes: row(
        {},
        Object.fromEntries(Object.values(kinds).map((of, kind) => [of, counter('', `prize_${kind}`, of, 180)])),
      ),
      ...items(count, columns, { size: [752 / columns - 8, (288 * columns) / count - 8], cover, ...withDim(kinds) }),
    },
  );
export const animalsBoard = matching('animals/board', 'Wild Animals', 18, 6, 'palm tree', {
  squirell: 'chipmunk',
  rhino: 'rhinoceros',
  tiger: 'tiger face',
  dodo: 'dodo',
});
export const heartsBoard = matching('hearts/board', 'Heart Hunt', 18, 6, 'rose', {
  heart: 'red heart',
  crown: 'crown',
  basket: 'basket',
  shoes: 'running shoe',
});
export const charactersBoard = matching('characters/board', 'Masquerade', 16, 8, 'performing arts', {
  char_0: 'elf',
  char_1: 'fairy',
  char_2: 'mage',
  char_3: 'princess',
});

export const levelsBoard = board(
  'levels/board',
  'Lucky Pots',
  'An arrow lets you pick again!',
  {},
  items(10, 5, {
    size: [146, 160],
    cover: 'honey pot',
    won: { win_0: 'coin', win_1: 'clockwise vertical arrows', win_2: 'crown' },
    missed: { dim_0: 'coin', dim_1: 'clockwise vertical arrows', dim_2: 'crown', locked: 'locked' },
  }),
);

export const goblinsBoard = board('goblins/board', 'Goblin Hunt', 'Each kind of goblin adds 2 bets!', picksLeft, {
  found: row({}, { goblins: series('goblin_{0}', 4, lamp('goblin', 48, ['show', 'win'])) }),
  ...items(24, 8, { size: [88, 86], cover: 'mushroom', won: { coins: 'coin', goblin: 'goblin' } }),
});

export const twoRoundBoards = [
  ['first', 'Garden Gate', 'Find the key to the castle!', 'deciduous tree', 'old key'],
  ['second', 'Castle Hall', 'Pick until you find the door!', 'shield', 'door'],
].map(([name, title, hint, cover, next]) =>
  board(
    `twoRounds/${name}`,
    title!,
    hint!,
    {},
    items(12, 4, {
      size: [180, 106],
      cover: cover!,
      won: { coinswin: 'coin', nextwin: next! },
      missed: { coinsdim: 'coin', nextdim: next! },
    }),
  ),
);
