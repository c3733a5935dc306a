import { box, picture, scene, text, timed } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

/** What the character of a room says. It lies over the wall, and takes no presses. */
export const palaceRoomChat = scene({
  path: 'Palace/UiComponents/roomChat.object',
  size: [560, 104],
  nodes: {
    chatStates: timed(
      { Hide: 200, Show: 250 },
      {
        nodes: {
          bubble: box(
            { size: [560, 104], at: [0, 0] },
            {
              plate: picture('window', { size: [484, 84], at: [76, 12] }),
              portrait: picture('circle', { size: [104, 104], at: [0, 0], tint: 'gold' }),
              pictureHolder: bare(84, 84, { at: [10, 10] }),
              nameText: text('Amelia', { size: [200, 26], at: [116, 18], fontSize: 20, color: 'gold', align: 'left' }),
              chatText: text('So this is the kitchen? It is empty!', {
                size: [430, 46],
                at: [116, 42],
                fontSize: 18,
                align: 'left',
                lines: 2,
              }),
            },
          ),
        },
      },
    ).with({ size: [560, 104], look: 'none' }),
  },
});
