import { button, picture, row, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const newStoreBoostSwitch = scene({
  path: 'NewStore/MainScene/boostSwitch.object',
  size: [200, 44],
  nodes: {
    switchStates: states(['Hide', 'Plain', 'Boosted'], {
      switchBtn: button()
        .with({ tint: 'raised', label: '', size: [200, 44] })
        .containing({
          line: row(
            { gap: 4 },
            {
              rocket: thing('rocket', 28),
              priceText: text('Boost +{0}', { size: [122, 24], fontSize: 18 }),
              mark: picture('circle', {
                tint: 'night',
                size: [24, 24],
                shownIn: ['Plain'],
                pin: 'right',
                at: [-17, 0],
              }),
              check: thing('check mark button', 26, { shownIn: ['Boosted'], pin: 'right', at: [-18, 0] }),
            },
          ),
        }),
    }),
  },
});
