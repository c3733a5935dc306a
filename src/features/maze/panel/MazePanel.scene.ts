import { button, sparks, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { fromTop, gamePanelScene } from '../../common/barGames/panel/gamePanelScene';
import { panelTimer } from '../../common/barGames/panel/panelTimer';

const panelOf = <const F extends string>(folder: F, title: string) =>
  gamePanelScene(
    `${folder}/ProgressionPanel/progressionPanel.object`,
    { title, verb: 'Enter', pick: 'key', picks: 'keys' },
    {
      itemAppear: timed(
        { Rest: 0, ProgressUpdated: 700 },
        {
          nodes: {
            goToBoardBtn: button()
              .with({ look: 'none', size: [60, 50], padding: 0, pin: 'center' })
              .containing({ hero: thing('door', 50, { motion: 'pulse', movesIn: ['ProgressUpdated'] }) }),
            glitter: sparks({ size: [90, 50], pin: 'center', shownIn: ['ProgressUpdated'] }),
          },
        },
      ).with({ size: [60, 50], briefly: ['ProgressUpdated'], ...fromTop(36) }),
      timer: panelTimer,
    },
  );

export const mazeProgressionPanel = panelOf('{ReadySetShowMaze}', 'Maze');
/** In the folders of the other clones they take the place of the maze's own panel. */
export const clonePanels = [panelOf('VarnicaShowMaze', 'Varnica'), panelOf('ColosseumEscape', 'Colosseum')];
