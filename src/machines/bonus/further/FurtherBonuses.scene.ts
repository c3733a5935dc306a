import { box, series } from '#engine/scene/contract';
import { bonusBoard, wheelField } from '../common/Bonuses.scene';
import { pickItem } from '../minigame/Bonus.scene';

const item = pickItem({
  size: [170, 124],
  cover: 'wrapped gift',
  won: { win: 'coin', picks: 'raised hand', factor: 'glowing star' },
});

export const bonus290Scene = bonusBoard(
  'SlotBonuses/Bonus{290}/bonusGame.object',
  'NUDGE WHEEL',
  'stop',
  wheelField('dragon face'),
);
export const bonus311Scene = bonusBoard('SlotBonuses/Bonus{311}/bonusGame.object', 'GIFT PICK', 'go', {
  grid: box({ columns: 4, gap: 8 }, { items: series('item_{0}', 12, item) }),
});
export const bonus333Scene = bonusBoard(
  'SlotBonuses/Bonus{333}/bonusGame.object',
  'ROYAL WHEEL',
  'gold',
  wheelField('crown'),
);
export const bonus343Scene = bonusBoard(
  'SlotBonuses/Bonus{343}}/bonusGame.object',
  'LUCKY WHEEL',
  'go',
  wheelField('four leaf clover'),
);
