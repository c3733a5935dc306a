import { button, label, row, states, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { fromTop, gamePanelScene } from '../../common/barGames/panel/gamePanelScene';
import { clockNodes } from '../../common/scene/clockNodes';

export const cartavelStrikePanel = gamePanelScene(
  'CartavelStrike/ProgressionPanel/progressionPanel.object',
  { title: 'Strike', verb: 'Strike', pick: 'bomb', picks: 'bombs', goal: 'a strike' },
  {
    itemCollect: timed(
      { Rest: 0, MaxOut: 500 },
      {
        nodes: {
          goToBoardBtn: button()
            .with({ look: 'none', size: [56, 50], padding: 0 })
            .containing({ ship: thing('sailboat', 50) }),
          blast: thing('collision', 54, { pin: 'center', shownIn: ['MaxOut'], motion: 'springIn' }),
        },
      },
    ).with({ size: [56, 50], briefly: ['MaxOut'], on: { MaxOut: 'max_out' }, ...fromTop(36) }),
    doubleBombBtn: button('Up', 'Dis')
      .with({ look: 'circle', size: [30, 30], padding: 0, tint: 'gold', at: [5, 40] })
      .containing({ twice: text('x2', { fontSize: 15, size: [28, 20] }) }),
    itemsHolder: bare(30, 30, { at: [5, 74] }),
    upToBombs: states(['Hide', 'Show'], {
      upToText: text('+{0}', { fontSize: 15, color: 'gold', size: [30, 20], pin: 'center', shownIn: ['Show'] }),
    }).with({ size: [30, 20], at: [87, 76] }),
    timer: states(['Hide', 'Hours', 'Days'], {
      plate: row({ look: 'pill', tint: 'black', size: [74, 18], pin: 'center', shownIn: ['Hours', 'Days'] }, {}),
      clock: row({ size: [74, 18], padding: 0, gap: 0, pin: 'center', shownIn: ['Hours'] }, clockNodes(14, [21, 16])),
      daysText: text('2 DAYS', { fontSize: 14, size: [72, 16], pin: 'center', shownIn: ['Days'] }),
    }).with({ size: [74, 18], ...fromTop(82) }),
    bombCounterAnimation: timed(
      { Rest: 0, OverCap: 450 },
      {
        nodes: { bombsText: text('{0}/{1}', { fontSize: 14, size: [100, 16], motion: 'pulse', movesIn: ['OverCap'] }) },
      },
    ).with({ size: [100, 16], on: { OverCap: 'over_cap_anim' }, ...fromTop(102) }),
    doubleBombTooltip: states(['Hide', 'Show'], {
      plate: row({ look: 'tile', tint: 'gold', size: [112, 42], pin: 'center', shownIn: ['Show'] }, {}),
      words: label('Spins give\ntwice the bombs!', {
        fontSize: 14,
        size: [108, 38],
        lines: 2,
        pin: 'center',
        shownIn: ['Show'],
      }),
    }).with({ size: [112, 42], ...fromTop(120) }),
  },
);
