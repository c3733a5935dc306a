import { column, label, picture, row, scene, sound, sparks, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { animReelHolder, frameGlow, rowReelHolders } from '../common/reels/RowReels.scene';
import { emptyIcon, quickHitIcon, slot170Pots } from './pots';

export const slot170Icons = featureIconsScene({ sticky: [quickHitIcon], empty: [emptyIcon] });
export const slot170PotNames = slot170Pots.map(({ from }, index) => {
  const next = slot170Pots[index + 1];
  return next ? `${from} - ${next.from - 1} flags` : `${from} + flags`;
});

const { title, jackpot_panel } = jackpotPanel(slot170PotNames);
export const slot170Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title,
    jackpot_holder: states(['default', 'trigger'], {
      potsGlow: picture('glow', {
        size: [960, 130],
        pin: 'center',
        tint: 'gold',
        motion: 'pulse',
        shownIn: ['trigger'],
      }),
      jackpot_panel: jackpot_panel.with({ at: [0, 0] }),
    }).with({ size: [776, 50], at: [180, 61], flow: 'stack' }),
    ...rowReelHolders(4),
    ...animReelHolder(5),
    frame_glow: frameGlow,
    quick_hit: timed(
      { default: 0, triggered: 600 },
      {
        nodes: {
          quickHitCard: column(
            { look: 'panel', size: [112, 150], at: [0, 0], gap: 2, shownIn: ['triggered'], motion: 'springIn' },
            {
              quickHitArt: thing('chequered flag', 64, { motion: 'float' }),
              quick_hit_txt: text('5', { size: [100, 44], fontSize: 42, color: 'gold' }),
              quickHitWords: label('COLLECTED', { fontSize: 16, size: [104, 22] }),
            },
          ),
          quickHitSparks: sparks({ size: [130, 170], pin: 'center', shownIn: ['triggered'] }),
        },
      },
    ).with({ size: [112, 150], at: [960, 250], flow: 'stack' }),
  },
});

export const slot170Sounds = scene({ path: 'slot/sounds.object', nodes: { quick_hit_landing: sound() } });

const won = winPopup('slot/popups/quick_hit/scene.object', 'FINISH!', ['top']);
export const quickHitPopupScene = scene({
  ...won,
  nodes: {
    ...won.nodes,
    collected: row(
      { look: 'pill', size: [330, 60], pin: 'center', at: [0, -186], gap: 10, shownIn: ['default', 'win', 'top'] },
      {
        flag: thing('chequered flag', 50),
        collectedTxt: text('7', { size: [70, 50], fontSize: 42, color: 'gold' }),
        collectedWords: label('flags', { fontSize: 28, size: [90, 40] }),
      },
    ),
    beaten: picture(
      { words: 'TOP POT' },
      { size: [360, 76], pin: 'center', at: [0, -258], shownIn: ['top'], motion: 'springIn' },
    ),
  },
});
