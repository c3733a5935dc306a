import { label, progress, row, series, sound, states } from '#engine/scene/contract';
import { board, counter, items, lamp } from '../../Bonus.scene';

export const chestsBoard = board(
  'chests/chests',
  'Pick a Chest',
  'It holds your number of picks!',
  {},
  items(4, 4, { size: [184, 200], cover: 'treasure chest', won: { win: 'old key' }, missed: { dim: 'old key' } }),
);
export const treasureBoard = board(
  'chests/treasure',
  'Treasure Room',
  'Every vase hides coins!',
  { picks: counter('Picks', 'picks_left') },
  items(12, 4, { size: [180, 106], cover: 'amphora', won: { win: 'money bag' }, missed: { dim: 'coin' } }),
);
export const tombBoard = board(
  'chests/tomb',
  'The Tomb',
  'Wake one guardian!',
  {},
  items(3, 3, { size: [230, 240], cover: 'moai', won: { win: 'crown' } }),
);

const dialogs = {
  pick: 'Pick a crystal!',
  another: 'Pick another one!',
  need: 'Will it reach the goal?',
  goal: 'Goal reached!',
  win: 'Top prize!',
};

export const crystalsBoard = board(
  'crystals/board',
  'Crystal Goal',
  'Reach the goal to go on!',
  { goal: counter('Goal', 'goal_text') },
  {
    top: row(
      { size: [760, 44] },
      {
        dialog: states(
          [...Object.keys(dialogs), 'default'],
          Object.fromEntries(
            Object.entries(dialogs).map(([state, words]) => [
              `words ${state}`,
              label(words, { pin: 'center', fontSize: 22, shownIn: [state] }),
            ]),
          ),
        ).with({ size: [250, 40] }),
        progress_bar: progress({ size: [280, 26] }),
        marks: series('multiplier_{0}', 3, lamp('star', 40, ['anim'], 'mark_chime')),
        goal_indicator: lamp('trophy', 40, ['anim', 'anim_big'], 'goal_win'),
      },
    ),
    ...items(12, 6, { size: [118, 136], cover: 'gem stone', won: { win: 'coin' } }),
  },
  {
    main_snd: states(['default', 'mute'], { crystal_music: sound().with({ shownIn: ['default'] }) }).with({
      size: [1, 1],
      at: [0, 0],
    }),
  },
);
