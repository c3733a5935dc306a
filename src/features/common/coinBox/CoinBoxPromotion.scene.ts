import { scene, text } from '#engine/scene/contract';

export const coinBoxPromotion = scene({
  path: 'CoinBox/Promotion/promotion.object',
  size: [48, 16],
  nodes: {
    promotionText: text('+50%', { look: 'badge', size: [48, 16], fontSize: 11, color: 'text', padding: 2 }),
  },
});
