import { scene, series, sound, sparks, sprite } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

const frameSize = [276, 90] as const;

export const coinsAnimation = scene({
  path: '{Common}/FlyingCoinsAnimation/coins.object',
  max: 4,
  look: 'none',
  nodes: {
    coinFrame: bare(...frameSize, { at: [0, 0] })
      .with({ id: 'coins_frame_fx_loop_0' })
      .containing({
        glitter: sparks({ size: frameSize, at: [0, 0] }),
      }),
    coins: series('coins_fly_{0}', 12, sprite({ of: 'coin' }, { size: [52, 52], at: [0, 0], overlaps: true })),
    coinsSound: sound(),
  },
});
