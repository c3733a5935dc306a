import {
  type StateLengths,
  box,
  button,
  holder,
  label,
  picture,
  row,
  scene,
  sound,
  sparks,
  states,
  text,
} from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene, iconPrice } from '../../framework/components/featureIcons.scene';
import { goodFortuneOverReels } from '../../framework/components/goodFortune/GoodFortune.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { cashIcons, jackpotNames } from './Slot269Config';

export const slot269Icons = featureIconsScene({
  cash: cashIcons,
  ids: [21, 22, 23, 24, 25, 26, 27, 28, 29],
  empty: [11],
});
export const slot269Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { chip_landing: sound(), chip_update: sound() },
});

const cell = { size: [150, 132], pin: 'center' } as const;

export const slot269Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(jackpotNames),
    sticky_holder: holder(...reelsBox.size)
      .with({ ...reelsBox, flow: 'stack' })
      .containing({
        last_position_light: states(['off', 'on'], {
          lastGlow: picture('glow', { ...cell, size: [260, 230], tint: 'gold', shownIn: ['on'], motion: 'pulse' }),
          lastRim: picture('rim', { ...cell, size: [146, 128], tint: 'gold', shownIn: ['on'] }),
          lastSparks: sparks({ ...cell, shownIn: ['on'] }),
        }).with({ size: cell.size, at: [0, 0], flow: 'stack' }),
      }),
    good_fortune_holder: overReels,
    feature_bet_btn: button('default', 'raised')
      .with({ label: '', size: [136, 136], at: [972, 190], flow: 'column', gap: 0, tint: 'raised' })
      .containing({
        betWords: label('Red chips', { fontSize: 20 }),
        betChips: box(
          { size: [84, 70], flow: 'stack' },
          {
            greenDisc: picture('circle', { size: [68, 68], pin: 'center', tint: 'go', shownIn: ['default'] }),
            redDisc: picture('circle', { size: [68, 68], pin: 'center', tint: 'stop', shownIn: ['raised'] }),
            betCoin: thing('coin', 46, { pin: 'center' }),
          },
        ),
        betFactor: box(
          { size: [110, 24], flow: 'stack' },
          {
            betOff: label('Bet x1', { fontSize: 18, pin: 'center', shownIn: ['default'] }),
            betOn: label('Bet x2', { fontSize: 18, pin: 'center', color: 'gold', shownIn: ['raised'] }),
          },
        ),
      }),
    ...infoTooltip('Six chips stick and start re-spins. Fireworks multiply the chips around them!', {
      about: 'fireworks',
    }),
  },
});

const chipStates = { off: 0, shown: 300, updated: 0, update: 600, collect: 220 } satisfies StateLengths;
const lit = ['update', 'collect'];

function chipScene(color: 'green' | 'red', tint: Tint) {
  const back = picture({ of: 'machine cell' }, { ...cell, size: [144, 132] });
  const tier = (name: (typeof jackpotNames)[number]) =>
    picture({ words: name.toUpperCase() }, { size: [136, 46], at: [7, 82], shownIn: [name] });
  const seen = Object.keys(chipStates).filter((state) => state !== 'off');
  return scene({
    path: `slot/stickyicons/${color}.object`,
    root: 'control',
    max: 30,
    size: cell.size,
    flow: 'stack',
    states: chipStates,
    nodes: {
      back: { ...back, shownIn: seen },
      light: picture('circle', { ...cell, size: [132, 132], tint: 'gold', shownIn: lit }),
      disc: picture('circle', { ...cell, size: [122, 122], tint, shownIn: seen }),
      ring: picture('circle', { ...cell, size: [98, 98], tint: 'night', opacity: 0.35, shownIn: seen }),
      tier: states(['coins', ...jackpotNames], {
        coin: thing('coin', 78, { pin: 'center', at: [0, -12], shownIn: ['coins'] }),
        gem: thing('crown', 78, { pin: 'center', at: [0, -16], shownIn: [...jackpotNames] }),
        mini: tier('mini'),
        minor: tier('minor'),
        major: tier('major'),
        plate: row({ look: 'pill', size: [128, 38], at: [11, 88], shownIn: ['coins'] }, { value: iconPrice }),
      }).with({ ...cell, flow: 'stack', shownIn: seen, motion: 'pulse', movesIn: lit }),
      stars: sparks({ ...cell, shownIn: ['update'] }),
    },
  });
}
export const greenChipScene = chipScene('green', 'go');
export const redChipScene = chipScene('red', 'stop');

const burning = ['shown', 'explode'];
export const fireworkScene = scene({
  path: 'slot/stickyicons/firework.object',
  root: 'control',
  max: 15,
  size: cell.size,
  flow: 'stack',
  states: { off: 0, shown: 0, explode: 900 },
  nodes: {
    back: picture({ of: 'machine cell' }, { ...cell, size: [144, 132], shownIn: ['shown'] }),
    burst: turningRays(420, { shownIn: ['explode'] }),
    fire: thing('fireworks', 118, { pin: 'center', shownIn: burning, motion: 'pulse' }),
    factor: text('x2', { ...cell, size: [130, 60], at: [0, 34], fontSize: 44, color: 'gold', shownIn: burning }),
    stars: sparks({ ...cell, size: [420, 380], shownIn: ['explode'] }),
  },
});

export const goodFortuneScene = goodFortuneOverReels();

const finish = winPopup('slot/popups/respins/finish.object', 'TOTAL WIN', ['free_spins']);
export const reSpinsFinishScene = scene({
  ...finish,
  nodes: {
    ...finish.nodes,
    goingOn: label('The free spins go on!', { fontSize: 26, pin: 'center', at: [0, 236], shownIn: ['free_spins'] }),
  },
});
