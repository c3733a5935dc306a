import { button, sparks, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { fromTop, gamePanelScene } from '../../common/barGames/panel/gamePanelScene';
import { panelTimer } from '../../common/barGames/panel/panelTimer';

export const mazeProgressionPanel = gamePanelScene(
  '{ReadySetShowMaze}/ProgressionPanel/progressionPanel.object',
  { title: 'Maze', pick: 'key', picks: 'keys' },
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
