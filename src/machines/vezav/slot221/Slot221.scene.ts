import {
  box,
  button,
  column,
  container,
  label,
  picture,
  row,
  scene,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { startSlotScene } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { wheelFace } from '../../framework/components/wheels/Wheels.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { activeCoins, inactiveCoins } from './Slot221Config';

export const slot221Icons = featureIconsScene({ cash: [...activeCoins, ...inactiveCoins], empty: inactiveCoins });

export const wheelSectors = 10;
const reels = [0, 1, 2, 3, 4];
const cellWidth = reelsBox.size[0] / reels.length;

export const slot221Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: picture('none', { size: [1, 1], at: [0, 0] }),
    ...Object.fromEntries(
      reels.map((reel) => [
        `feature_reel_${reel}`,
        container({}).with({ size: [142, 46], at: [reelsBox.at[0] + 4 + cellWidth * reel, 62] }),
      ]),
    ),
    feature_bet_btn: button('default', 'raised')
      .with({ label: '', size: [112, 128], at: [962, 190], flow: 'column', gap: 2, tint: 'raised' })
      .containing({
        betWords: label('Reels with coins', { fontSize: 17, lines: 2, size: [100, 44] }),
        betPicture: thing('coconut', 50),
        betHint: label('Change', { fontSize: 18, color: 'gold' }),
      }),
    ...infoTooltip('Three coins pay on the reels that your bet plays. The higher the bet, the more reels!', {
      about: 'coconut',
    }),
  },
});

/** Tells over a reel whether coins pay on it. */
export const featureBetReelScene = scene({
  path: 'slot/feature_bet/reel_{0}/scene.object',
  args: reels.map(String),
  root: 'control',
  size: [142, 46],
  flow: 'stack',
  states: { inactive: 0, active: 300 },
  nodes: {
    lit: row(
      { look: 'pill', size: [142, 46], gap: 4, padding: 0, shownIn: ['active'], motion: 'springIn' },
      { coconut: thing('coin', 34), words: label('PAYS', { fontSize: 22, size: [70, 30], color: 'gold' }) },
    ),
    dim: row(
      { look: 'pill', size: [142, 46], gap: 4, padding: 0, opacity: 0.6, shownIn: ['inactive'] },
      { lock: thing('locked', 28), raise: label('RAISE BET', { fontSize: 16, size: [90, 26] }) },
    ),
  },
});

const offer = (bet: string, count: number) =>
  column(
    { look: 'card', size: [180, 150], gap: 6 },
    {
      [`coconut ${count}`]: thing('coconut', 70, { motion: 'float' }),
      [`bet ${count}`]: label(bet, { fontSize: 26, color: 'gold' }),
      [`reels ${count}`]: label(`${count} reels pay`, { fontSize: 20 }),
    },
  );

/** Greets the player, and says what the bets play for. */
export const featureBetPopupScene = scene({
  path: 'slot/feature_bet/popup.object',
  root: 'screen',
  states: startSlotScene.states,
  nodes: {
    logo: picture({ of: 'machine title' }, { size: [560, 86], pin: 'center', at: [0, -190], motion: 'springIn' }),
    offers: row(
      { size: [620, 170], pin: 'center', at: [0, -30], gap: 20 },
      { first: offer('Bet x1', 3), second: offer('Bet x2', 4), third: offer('Bet x3', 5) },
    ),
    words: label('Coins pay on more reels with a higher bet', { fontSize: 26, pin: 'center', at: [0, 90] }),
    okBtn: button().with({ label: 'Play', size: [240, 62], fontSize: 30, tint: 'go', pin: 'center', at: [0, 176] }),
  },
});

/** A coconut drops on the wheel when it has stopped. */
export const wheelPopupScene = scene({
  path: 'slot/popups/wheel/scene.object',
  root: 'screen',
  nodes: {
    rays: turningRays(900, { pin: 'center' }),
    wheel: container({ face: wheelFace(wheelSectors, 420) }).with({ size: [420, 420], pin: 'center', at: [0, -20] }),
    cursor: timed(
      { appear: 0, idle: 0, anim: 700 },
      {
        events: { collision: 'anim' },
        nodes: {
          hanging: thing('coconut', 76, { at: [0, 0], shownIn: ['appear', 'idle'], motion: 'float' }),
          fallen: thing('coconut', 76, { at: [0, 66], shownIn: ['anim'], motion: 'hop' }),
        },
      },
    ).with({ size: [76, 142], pin: 'center', at: [0, -226], overlaps: true }),
    prize: states(['hide', 'show'], {
      won: box(
        { look: 'pill', size: [360, 92], at: [0, 0], shownIn: ['show'], motion: 'springIn' },
        { wheel_win_txt: text('25,000', { size: [340, 76], fontSize: 58, color: 'gold', pin: 'center' }) },
      ),
    }).with({ size: [360, 92], pin: 'center', at: [0, -20] }),
  },
});
