import { box, button, label, scene, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { carouselItemScene } from '../../common/bottomPanel/CarouselItem.scene';

export const lobbyBonusItem = carouselItemScene(
  'BottomPanelCarousel/LobbyBonus/lobbyBonus.object',
  'money bag',
  'Free coins',
  {
    bonusStates: states(['None', 'Collect', 'FifthLobbyBonus', 'AutoCollect'], {
      wheel: thing('ferris wheel', 28, { shownIn: ['FifthLobbyBonus'] }),
    }).with({ size: [28, 28], at: [42, 2] }),
    coinAnimationHolder: states(['Default']).with({ size: [60, 60], at: [4, 8] }),
  },
);

/** The money bag of the item with the sign at its foot. */
const bagSize = [66, 68] as const;

export const autoCollectButton = scene({
  path: 'BottomPanelCarousel/LobbyBonus/autoCollect.object',
  size: bagSize,
  nodes: {
    autocollectingButtonStates: states(['Hide', 'ShowBtn'], {
      autoBtn: button()
        .with({ look: 'none', size: bagSize })
        .containing({
          sign: box(
            { look: 'badge', tint: 'raised', size: [66, 20], padding: 0, flow: 'stack', pin: 'bottomLeft' },
            { words: label('Auto-collect', { size: [62, 18], fontSize: 11 }) },
          ),
        }),
    }).with({ size: bagSize }),
  },
});
