import { button, type NodeContracts, picture, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const carouselItemSize = [208, 76] as const;

/** The scene of an item of the carousel: its picture, its words and amount, and a button or a countdown. */
export const carouselItemScene = <const N extends NodeContracts = {}>(
  path: string,
  of: string,
  words: string,
  more = {} as N,
  press = 'Collect',
) =>
  scene({
    path,
    size: carouselItemSize,
    nodes: {
      buttonStates: states(['Loading', 'Timer', 'Collect'], {
        light: picture('glow', { tint: 'gold', size: [110, 90], at: [-21, -7], shownIn: ['Collect'] }),
        face: thing(of, 60, { at: [4, 8], motion: 'pulse', movesIn: ['Collect'] }),
        amountText: text(words, { size: [136, 24], at: [68, 5], fontSize: 19, color: 'gold' }),
        timerText: text('00:00:00', { look: 'pill', size: [128, 32], at: [72, 33], fontSize: 19, shownIn: ['Timer'] }),
        collectBtn: button()
          .with({ label: '', size: [128, 38], at: [72, 30], padding: 0, shownIn: ['Collect'] })
          .containing({ pressText: text(press, { size: [116, 32], fontSize: 19 }) }),
      }).with({ size: carouselItemSize, at: [0, 0] }),
      ...more,
    },
  });

export const plainCarouselItem = carouselItemScene('BottomPanelCarousel/Default/item.object', 'wrapped gift', 'Bonus');
