import { button, holder, label, row, sparks, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { fromTop, gamePanelScene } from '../../common/barGames/panel/gamePanelScene';

const unit = (state: string) => ({ fontSize: 14, size: [22, 16], shownIn: [state] }) as const;
const colon = label(':', { fontSize: 14, size: [6, 16], shownIn: ['Hours'] });

const memoryPanel = (theme: 'RozudevOzederiz' | 'RidoVozud', hero: string) =>
  gamePanelScene(
    `${theme}/MemoryBoardGameProgressionPanel/progressionPanel.object`,
    { title: 'Match', pick: 'pick', picks: 'picks' },
    {
      itemCollect: timed(
        { Rest: 0, Fake: 500 },
        {
          nodes: {
            btnGoToBoard: button()
              .with({ look: 'none', size: [60, 50], padding: 0, pin: 'center' })
              .containing({ hero: thing(hero, 50, { motion: 'shake', movesIn: ['Fake'] }) }),
            glitter: sparks({ size: [80, 50], pin: 'center', shownIn: ['Fake'] }),
          },
        },
      ).with({ size: [60, 50], briefly: ['Fake'], ...fromTop(36) }),
      itemsHolder: holder(34, 34).with({ look: 'none', at: [4, 44] }),
      timer: states(['Hours', 'Days'], {
        plate: row({ look: 'pill', tint: 'black', size: [96, 18], pin: 'center' }, {}),
        clock: row(
          { size: [92, 18], padding: 0, gap: 0, pin: 'center', shownIn: ['Hours'] },
          {
            txtHours: text('00', unit('Hours')),
            firstColon: colon,
            txtMinutes: text('00', unit('Hours')),
            secondColon: colon,
            txtSeconds: text('00', unit('Hours')),
          },
        ),
        txtDays: text('3 DAYS', { fontSize: 14, size: [92, 16], pin: 'center', shownIn: ['Days'] }),
      }).with({ size: [96, 18], ...fromTop(82) }),
      picksTooltip: states(['Hide', 'Show'], {
        plate: row({ look: 'tile', size: [112, 42], pin: 'center', shownIn: ['Show'] }, {}),
        words: label('You have picks.\nFind the pairs!', {
          fontSize: 15,
          size: [108, 38],
          lines: 2,
          pin: 'center',
          shownIn: ['Show'],
        }),
      }).with({ size: [112, 42], ...fromTop(120) }),
      betStates: states(['Hide', 'Show'], {
        btnActivate: button()
          .with({ size: [108, 40], tint: 'gold', padding: 0, pin: 'center', shownIn: ['Show'] })
          .containing({ betButtonText: text('Bet {0}', { fontSize: 18, size: [100, 28] }) }),
      }).with({ size: [112, 42], ...fromTop(120) }),
    },
  );

export const rozudevOzederizPanel = memoryPanel('RozudevOzederiz', 'puzzle piece');
export const ridoVozudPanel = memoryPanel('RidoVozud', 'christmas tree');
