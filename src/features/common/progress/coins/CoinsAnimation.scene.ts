import { scene, series, sound, sprite } from '#engine/scene/contract';

export const coinsAnimation = scene({
  path: '{Common}/FlyingCoinsAnimation/coins.object',
  max: 4,
  look: 'none',
  nodes: { coins: series('coin_{0}', 12, sprite({ of: 'coin' }, { size: [52, 52], at: [0, 0] })), coinsSound: sound() },
});
