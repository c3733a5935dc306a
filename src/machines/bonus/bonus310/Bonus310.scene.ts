import { box, series } from '#engine/scene/contract';
import { bonusBoard, wheelField } from '../common/Bonuses.scene';
import { pickItem, withDim } from '../minigame/Bonus.scene';

const item = pickItem({
  size: [170, 124],
  cover: 'desert island',
  ...withDim({ win: 'treasure chest', collect: 'pirate flag' }),
});

export const wheel310Scene = bonusBoard(
  'SlotBonuses/Bonus{3101}}/scene.object',
  'PIRATE WHEEL',
  'gold',
  wheelField('parrot'),
);
export const pick310Scene = bonusBoard('SlotBonuses/Bonus{3102}}/scene.object', 'TREASURE HUNT', 'gold', {
  grid: box({ columns: 4, gap: 8 }, { items: series('item_{0}', 12, item) }),
});
