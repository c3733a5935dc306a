import { states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bonusBoard, wheelField } from '../common/Bonuses.scene';

const diamond = (x: number, y: number, shownIn: string[]) =>
  thing('gem stone', 56, { pin: 'center', at: [x, y], shownIn, motion: 'springIn' });

export const bonus283Scene = bonusBoard('SlotBonuses/Bonus{283}/bonusGame.object', 'DIAMOND WHEEL', 'accent', {
  ...wheelField('ring'),
  // The pointers stand a third of a turn apart.
  pointers: states(['pointers_1', 'pointers_2', 'pointers_3'], {
    second: diamond(-168, 105, ['pointers_2', 'pointers_3']),
    third: diamond(168, 105, ['pointers_3']),
  }).with({ size: [420, 420], pin: 'center' }),
  levelText: text('LEVEL 1', { size: [150, 36], fontSize: 28, color: 'gold', pin: 'left', at: [24, 80] }),
});
