import { button, column, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** Sells the pet a bath. While it sits in the tub, it shows the coins that it saves and the time left. */
export const petWashMeIndicator = scene({
  path: 'PetCommon/WashMeIndicator/indicator.object',
  size: [116, 96],
  flow: 'stack',
  nodes: {
    indicatorStates: states(['Hide', 'ForSale', 'Active'], {
      washMeBtn: button()
        .with({ look: 'none', label: '', size: [112, 96] })
        .containing({
          face: column(
            { gap: 0 },
            {
              tub: thing('bathtub', 64, { motion: 'pulse', movesIn: ['Active'] }),
              stateText: text('Wash me!', { look: 'pill', size: [112, 28], fontSize: 16 }),
            },
          ),
        }),
    }).with({ size: [112, 96] }),
  },
});
