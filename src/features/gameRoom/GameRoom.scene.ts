import { button, label, scene } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

export const gameRoomButton = scene({
  path: 'GameRoom/LobbyButton/button.object',
  size: [76, 62],
  nodes: {
    roomBtn: button()
      .with({ look: 'none', size: [76, 62], flow: 'column', gap: 0 })
      .containing({
        iconHolder: bare(42, 42),
        name: label('Game room', { size: [76, 16], fontSize: 12 }),
      }),
  },
});
