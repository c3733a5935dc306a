import { box, button, label, type NodeContracts, picture, scene, series, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { progressPanel } from '../progress/Progress.scene';

/** For the machine's "slot/scene.object": the meter that this icon fills, above the countdown and the buttons. */
export function puzzlePanel(icon: number, mapLabel = 'Puzzle'): NodeContracts {
  const { progress_panel, ...flyObjects } = progressPanel(icon);
  return {
    puzzle_panel: states(['hide', 'active'], {
      shown: box(
        { size: [104, 270], at: [0, 0], shownIn: ['active'] },
        {
          progress_panel: { ...progress_panel!, at: [0, 0] },
          clock: box(
            { look: 'pill', size: [104, 28], at: [0, 144] },
            { puzzle_timer_txt: text('00:00:00', { size: [96, 24], fontSize: 17 }) },
          ),
          btn_open_map: button('Up', 'Dis').with({
            label: mapLabel,
            size: [104, 42],
            at: [0, 176],
            fontSize: 19,
            tint: 'raised',
          }),
          btn_lets_play: button('up_play_enable', 'play_disable', 'up_upgrade_enable', 'play_upgrade_disable').with({
            label: 'Bet up',
            size: [104, 42],
            at: [0, 222],
            fontSize: 19,
            tint: 'go',
          }),
        },
      ),
    }).with({ size: [104, 270], at: [962, 166] }),
    ...flyObjects,
  };
}

export const puzzleMapPopup = scene({
  path: 'slot/popups/puzzle/scene.object',
  root: 'popup',
  title: 'Puzzle',
  flow: 'column',
  nodes: {
    board: box(
      { size: [330, 330], look: 'card', tint: 'gold' },
      {
        puzzlePicture: states(['picture_0', 'picture_1'], {
          hero: thing('machine hero', 300, { at: [0, 0], shownIn: ['picture_0'] }),
          chest: thing('treasure chest', 300, { at: [0, 0], shownIn: ['picture_1'] }),
        }).with({ size: [300, 300], at: [15, 15] }),
        covers: box(
          { size: [318, 318], at: [6, 6], flow: 'row', columns: 3, gap: 0 },
          {
            pieces: series(
              'piece_{0}',
              9,
              states(['closed', 'open'], {
                cover: picture('tile', { size: [106, 106], at: [0, 0], tint: 'panel', shownIn: ['closed'] }),
                mark: thing('puzzle piece', 56, { at: [25, 25], shownIn: ['closed'] }),
              }).with({ size: [106, 106] }),
            ),
          },
        ),
      },
    ),
    words: label('Collect all the pieces to win the prize!', { fontSize: 22, size: [420, 34] }),
    closeBtn: button(),
  },
});
