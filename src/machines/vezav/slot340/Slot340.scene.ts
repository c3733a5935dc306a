import { box, label, picture, scene, states, text, timed } from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { freeSpinsReTriggerScene, startSlotScene } from '../../framework/components/popups/Features.scene';
import { switchedBackground } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { Slot340DynamicCashIconConfig, Slot340IconsConfig } from './Slot340Config';

const { chipIcons, frenzyIcon } = new Slot340IconsConfig();
export const slot340Icons = featureIconsScene({
  cash: new Slot340DynamicCashIconConfig().dynamicIconIds,
  ids: [...chipIcons, frenzyIcon],
});

const card = [104, 150] as const;

export const slot340Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    background: switchedBackground('background', ['ordinary_spins'], ['free_spins'], ['re_spins', 'frenzy']),
    frenzy: timed(
      { default: 200, show: 400, win: 700 },
      {
        nodes: {
          rim: outline(reelsBox.size, 'stop', { at: [0, 0], shownIn: ['show', 'win'], motion: 'blink' }),
          clock: box(
            { size: card, at: [769, 40], shownIn: ['show', 'win'] },
            {
              plate: picture('window', { size: card, at: [0, 0] }),
              rays: turningRays(190, { at: [0, -26], shownIn: ['win'] }),
              heart: thing('heart on fire', 76, { at: [14, 8], motion: 'pulse' }),
              words: label('FRENZY', { size: [96, 24], at: [4, 86], fontSize: 19, color: 'gold' }),
              frenzy_txt: text('01:00', { size: [92, 32], at: [6, 112], fontSize: 26 }),
            },
          ),
        },
      },
    ).with({ ...reelsBox, briefly: ['win'] }),
    ...infoTooltip('Chips show what their line has won. In a frenzy, burning hearts pay at once for a minute!', {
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
