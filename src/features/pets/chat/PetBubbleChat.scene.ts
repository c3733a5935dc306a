import { box, button, picture, scene, text, timed } from '#engine/scene/contract';

const bubble = (size: readonly [number, number]) => ({
  bubbleStates: timed(
    { Hide: 200, Show: 250 },
    {
      nodes: {
        bubble: box(
          { size, flow: 'stack' },
          {
            balloon: picture('panel', { size, pin: 'center' }),
            messageText: text('Woof!', { size: [size[0] - 20, size[1] - 14], lines: 3, fontSize: 18, pin: 'center' }),
          },
        ),
        bubbleBtn: button().with({ look: 'none', label: '', size, at: [0, 0] }),
      },
    },
  ).with({ size, flow: 'stack' }),
});

export const petMainPageBubbleChat = scene({
  path: 'PetCommon/MainPage/bubbleChat.object',
  max: 2,
  size: [210, 92],
  nodes: bubble([210, 92]),
});
export const petToasterBubbleChat = scene({
  path: 'PetCommon/NewToaster/bubbleChat.object',
  max: 2,
  size: [200, 76],
  nodes: bubble([200, 76]),
});
