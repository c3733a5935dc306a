import { box, holder, picture, scene, sound, timed } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { featureChoicePopup } from '../common/bonuses/FeatureChoice.scene';
import { frameGlow, rowReelHolders } from '../common/reels/RowReels.scene';
import { Slot178Constants } from '../common/reSpins/Slot178Constants';
import { Slot219Constants } from './Slot219Constants';

const { CASH_ICONS, DUPLICATE_ICON_INTERVAL, MULTIPLIER_ICONS_IDS, NO_MULTIPLIER_ICON } = Slot219Constants;

export const slot219Icons = featureIconsScene({
  cash: [...CASH_ICONS, ...CASH_ICONS.map((id) => id + DUPLICATE_ICON_INTERVAL)],
  sticky: [...MULTIPLIER_ICONS_IDS, NO_MULTIPLIER_ICON],
  empty: [Slot178Constants.EMPTY_ICON],
});

const bonusCell = holder(104, 92).with({ at: [964, 236] });
const card = { size: [116, 152], at: [958, 190] } as const;

export const slot219Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...rowReelHolders(4),
    bonus_reel: timed(
      { asleep: 0, awake: 600 },
      {
        nodes: {
          bonusReelShine: picture('glow', {
            size: [230, 280],
            pin: 'center',
            tint: 'gold',
            shownIn: ['awake'],
            motion: 'pulse',
          }),
          bonusReelCard: picture('window', { size: card.size, at: [0, 0] }),
          bonusReelBack: picture('tile', { size: [106, 96], at: [5, 44], tint: 'night' }),
          bonusReelName: picture(
            { words: 'BONUS' },
            { size: [100, 34], at: [8, 7], motion: 'pulse', movesIn: ['awake'] },
          ),
        },
      },
    ).with({ ...card, flow: 'stack' }),
    icons5: bonusCell,
    anim_icons5: bonusCell,
    bonus_reel_shade: timed(
      { asleep: 0, awake: 0 },
      {
        nodes: {
          bonusReelSleeps: box(
            { size: [106, 96], at: [0, 0], shownIn: ['asleep'] },
            { bonusReelDark: picture('tile', { size: [106, 96], at: [0, 0], tint: 'black', opacity: 0.6 }) },
          ),
        },
      },
    ).with({ size: [106, 96], at: [963, 234], flow: 'stack' }),
    frame_glow: frameGlow,
    ...infoTooltip('Six coins stay and start re-spins. Then the bonus reel spins too, and may multiply all of them!', {
      about: 'coin',
    }),
  },
});

export const slot219Sounds = scene({ path: 'slot/sounds.object', nodes: { bonus_reel_stop: sound() } });

export const slot219FeatureSelectScene = featureChoicePopup(
  { of: 'machine emblem', name: '8 free spins', words: 'Eight spins, and all wins count 3 times' },
  { of: 'coin', name: 'Multiplied coins', words: 'Six coins stay, and the bonus reel spins' },
);
