import { box, label, picture, row, scene, sound, sparks, states, text, timed } from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene, iconPrice, landingSoundsScene } from '../../framework/components/featureIcons.scene';
import { freeSpinsReTriggerScene, startSlotScene } from '../../framework/components/popups/Features.scene';
import { socialJackpotNodes } from '../../framework/components/socialJackpot/SocialJackpot.scene';
import { switchedBackground } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { Slot340DynamicCashIconConfig, Slot340IconsConfig } from './Slot340Config';

const icons = new Slot340IconsConfig();
const { wildX2IconId, wildX3IconId, chipIcons, diamondIcon, frenzyIcon } = icons;
export const slot340Icons = featureIconsScene({
  cash: [...chipIcons, ...new Slot340DynamicCashIconConfig().dynamicIconIds],
  ids: [wildX2IconId, wildX3IconId, diamondIcon, frenzyIcon],
});

const cell = [150, 132] as const;
/** The worth of a heart, which flies to the clock. */
export const frenzyIconScene = scene({
  path: 'slot/frenzy/icon.object',
  root: 'control',
  size: cell,
  flow: 'stack',
  max: 15,
  states: { default: 0 },
  nodes: {
    heart: thing('heart on fire', 104, { pin: 'center', at: [0, -10] }),
    plate: row({ look: 'pill', size: [128, 38], at: [11, 88] }, { price_txt: iconPrice }),
  },
});
export const frenzyWinScene = scene({
  path: 'slot/frenzy/winAnim.object',
  root: 'control',
  size: reelsBox.size,
  states: { default: 0, show: 1300 },
  nodes: {
    rays: turningRays(420, { pin: 'center' }),
    prize: box(
      { look: 'pill', size: [420, 104], pin: 'center', motion: 'springIn' },
      {
        words: label('FRENZY WIN', { size: [400, 28], at: [10, 8], fontSize: 22, color: 'stop' }),
        frenzy_win_txt: text('25,000', { size: [400, 54], at: [10, 38], fontSize: 46, color: 'gold' }),
      },
    ),
  },
});

export const slot340Sounds = scene({
  ...landingSoundsScene,
  nodes: { ...landingSoundsScene.nodes, icon_diamond_land: sound(), wild_transform_sound: sound() },
});

/** The clock stands between the reels and the widgets. The scene makes room only for what lies directly in it. */
const card = [80, 134] as const;

export const slot340Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    background: switchedBackground('background', ['ordinary_spins'], ['free_spins'], ['re_spins', 'frenzy']),
    ...socialJackpotNodes,
    fs_count: freeSpinsPanel('count_txt'),
    transition: timed(
      { default: 0, transition: 900 },
      {
        nodes: {
          rays: turningRays(1100, { shownIn: ['transition'] }),
          hearts: sparks({ size: [1136, 640], at: [0, 0], shownIn: ['transition'] }),
        },
      },
    ).with({ size: [1136, 640], at: [0, 0], briefly: ['transition'] }),
    frenzy: timed(
      { default: 200, show: 400 },
      { nodes: { rim: outline(reelsBox.size, 'stop', { at: [0, 0], shownIn: ['show'], motion: 'blink' }) } },
    ).with(reelsBox),
    frenzy_clock: timed(
      { default: 200, show: 400 },
      {
        nodes: {
          clock: box(
            { size: card, at: [0, 0], shownIn: ['show'] },
            {
              plate: picture('window', { size: card, at: [0, 0] }),
              heart: thing('heart on fire', 62, { at: [9, 8], motion: 'pulse' }),
              words: label('FRENZY', { size: [74, 22], at: [3, 72], fontSize: 17, color: 'gold' }),
              frenzy_txt: text('01:00', { size: [74, 30], at: [3, 96], fontSize: 24 }),
            },
          ),
        },
      },
    ).with({ size: card, at: [958, 166] }),
    // They fly to the clock.
    frenzy_icons: overReels,
    ...infoTooltip('Three coins on a line pay what they show. In a frenzy, burning hearts pay at once for a minute!', {
      about: 'heart on fire',
    }),
  },
});

export const startFrenzyScene = scene({
  ...startSlotScene,
  path: 'slot/popups/frenzy/start.object',
  nodes: {
    ...startSlotScene.nodes,
    hero: thing('heart on fire', 220, { pin: 'center', at: [0, -90], motion: 'pulse' }),
    logo: picture({ words: 'FRENZY' }, { size: [560, 110], pin: 'center', at: [0, 76], motion: 'springIn' }),
  },
});

export const reTriggerX3Scene = scene({
  ...freeSpinsReTriggerScene,
  path: 'slot/popups/free_spins/re_trigger_x3.object',
  nodes: {
    ...freeSpinsReTriggerScene.nodes,
    factor: states(['shown'], {
      words: picture({ words: 'ALL WINS x3' }, { size: [360, 76], pin: 'center', motion: 'pulse' }),
    }).with({ size: [360, 76], pin: 'center', at: [0, -182], flow: 'stack' }),
  },
});
