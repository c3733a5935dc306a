import { button, column, holder, scene, states, text } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';

export const rewardsPopup = scene({
  path: 'RewardsCommon/popup.object',
  root: 'popup',
  max: 2,
  nodes: {
    titleText: text('You won!'),
    body: column(
      { gap: 12, size: [520, 'fit'] },
      {
        pictureStates: states(['Coins', 'Gift'], {
          coins: shining('treasure chest', 150, { shownIn: ['Coins'] }),
          gift: shining('wrapped gift', 150, { shownIn: ['Gift'] }),
        }).with({ size: [150, 150], flow: 'stack' }),
        iconsHolder: holder(510, 112),
        collectBtn: button('Up', 'Dis').with({ size: [240, 58], fontSize: 28 }),
      },
    ),
  },
});
