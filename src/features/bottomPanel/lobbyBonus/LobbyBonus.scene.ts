import { button, label, scene, states } from '#engine/scene/contract';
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

export const autoCollectButton = scene({
  path: 'BottomPanelCarousel/LobbyBonus/autoCollect.object',
  size: [40, 20],
  nodes: {
    autocollectingButtonStates: states(['Hide', 'ShowBtn'], {
      autoBtn: button()
        .with({ look: 'badge', tint: 'raised', size: [40, 20] })
        .containing({ words: label('Auto?', { size: [38, 18], fontSize: 12 }) }),
    }).with({ size: [40, 20] }),
  },
});
