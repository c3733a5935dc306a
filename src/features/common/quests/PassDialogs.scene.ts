import { button, label, scene } from '#engine/scene/contract';

const bigButton = (words: string) => button().with({ size: [220, 54], label: words, tint: 'go' });

export const regularDialog = scene({
  path: 'PrimePass/Regular/scene.object',
  root: 'popup',
  title: 'Prime Pass',
  about: 'crown',
  flow: 'column',
  nodes: {
    promise: label('Every milestone gives you a second prize, even those you have passed.', {
      size: [440, 60],
      lines: 2,
      fontSize: 22,
    }),
    buyBtn: bigButton('See the offer'),
    closeBtn: button(),
  },
});

export const buyAndSubscribeDialog = scene({
  path: 'PrimePass/BuyAndSubscribe/scene.object',
  root: 'popup',
  title: 'Prime Pass',
  about: 'crown',
  nodes: { buyBtn: bigButton('Buy once'), subscribeBtn: bigButton('Subscribe'), closeBtn: button() },
});
