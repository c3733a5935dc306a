import { container, scene, sound, sparks } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelCover } from '../../framework/components/wilds/ReelCover.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { jackpotNames, wild } from './Slot215Config';

export const slot215Icons = featureIconsScene();

export const slot215Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(jackpotNames),
    coins_random_wild_icon_holder: container({
      burst: turningRays(260),
      glitter: sparks({ size: [240, 220], pin: 'center' }),
    }).with({ size: [150, 132], at: reelsBox.at, overlaps: true }),
    expanded_wild: reelCover(wild, ['anim', 'cycle'], { moves: ['anim'], length: 900 }),
    ...infoTooltip('A candle that lands turns into a wild, and the wild fills its reel!', { about: 'candle' }),
  },
});

export const slot215Sounds = scene({ path: 'slot/sounds.object', nodes: { expanding_wild_sound: sound() } });
