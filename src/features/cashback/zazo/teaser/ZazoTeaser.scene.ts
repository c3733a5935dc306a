import { button, column, flyingCoins, row, scene, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const zazoTeaser = scene({
  path: 'CashbackZazo/Teaser/scene.object',
  size: [120, 52],
  nodes: {
    zazoBtn: button()
      .with({ look: 'tile', label: '', size: [120, 50], padding: 0 })
      .containing({
        face: row(
          { gap: 4, size: [116, 46] },
          {
            zazo: timed(
              { Here: 0, Leave: 900 },
              {
                nodes: {
                  genie: thing('genie', 42, { pin: 'center', motion: 'float', shownIn: ['Here'] }),
                  wind: thing('cyclone', 42, { pin: 'center', motion: 'turn', shownIn: ['Leave'] }),
                },
              },
            ).with({ size: [42, 42] }),
            lines: column(
              { gap: 2 },
              {
                wedgesText: text('{0} / {1}', { size: [68, 20], fontSize: 16 }),
                timerText: text('00:00:00', { size: [68, 20], fontSize: 15, color: 'gold' }),
              },
            ),
          },
        ),
      }),
    bubbleBtn: button()
      .with({ look: 'window', label: '', size: [280, 54], at: [126, -2], padding: 0, overlaps: true })
      .containing({ bubbleText: text("Don't miss out!", { size: [240, 44], fontSize: 16, lines: 2 }) }),
    winToast: timed(
      { Rest: 0, Show: 1600 },
      {
        nodes: {
          coins: flyingCoins({ size: [190, 38], shownIn: ['Show'], overlaps: true }),
          win: row(
            {
              look: 'pill',
              tint: 'accent',
              size: [190, 38],
              gap: 6,
              padding: 0,
              shownIn: ['Show'],
              motion: 'springIn',
            },
            {
              coin: thing('coin', 28),
              winText: text('+{0}', { size: [140, 24], fontSize: 18, color: 'gold' }),
            },
          ),
        },
      },
    ).with({ size: [190, 38], at: [126, -44], briefly: ['Show'], overlaps: true }),
  },
});
