import { sound, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bonusBoard, wheelField } from '../common/Bonuses.scene';

const emblem = (of: string, state: string) => thing(of, 90, { pin: 'center', shownIn: [state] });

export const bonus277Scene = bonusBoard('SlotBonuses/Bonus{277}/bonusGame.object', 'MAGIC WHEEL', 'accent', {
  ...wheelField('mage'),
  wheelType: states(['freespins_wheel', 'jackpot_wheel', 'super_wheel'], {
    spins: emblem('magic wand', 'freespins_wheel'),
    jackpot: emblem('trophy', 'jackpot_wheel'),
    super: emblem('crystal ball', 'super_wheel'),
  }).with({ size: [90, 90], pin: 'left', at: [54, 110] }),
  freespins_wheel_sound: sound(),
  jackpot_wheel_sound: sound(),
  bonus_fs_wheel_sound: sound(),
});
