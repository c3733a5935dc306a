import { box, button, column, container, label, picture, scene, sprite, touchArea } from '#engine/scene/contract';
import { bare, shining } from '#engine/scene/pieces';
import { itemsBarNodes, itemSlot } from '../items/PalaceBars.scene';

/** How many items one page of each strip shows. */
export const itemsInDesignScroll = 4;
export const itemsInBonusScroll = 3;
/** The side of one icon of the hero roulette, which shows three at a time. */
export const heroIconSide = 46;
const drum = { width: 54, height: 3 * heroIconSide } as const;

const step = <const Key extends string>(key: Key) =>
  button('Up', 'Dis')
    .with({ size: [44, 66], label: '', tint: 'raised', padding: 0 })
    .containing({ [key]: sprite('arrowRight', { size: [26, 26], pin: 'center' }) } as Record<
      Key,
      ReturnType<typeof sprite>
    >);

/** The strip of the bonus rounds. A drum beside it shows who lives in the rooms above and below. */
export const palaceBonusRoundBar = scene({
  path: 'Palace/UiComponents/bonusRoundBar.object',
  size: [1136, 170],
  grows: 1,
  nodes: itemsBarNodes(itemsInBonusScroll * itemSlot.width, {
    roulette: box(
      { size: [118, 160], at: [-116, 2], overlaps: true },
      {
        frame: picture('window', { size: [drum.width + 14, 160], at: [0, 0] }),
        focus: picture('glow', {
          size: [drum.width + 20, heroIconSide + 12],
          at: [-3, 50],
          tint: 'gold',
          opacity: 0.7,
        }),
        drumPlace: container({ rouletteBar: bare(drum.width, drum.height) }).with({
          size: [drum.width, drum.height],
          at: [7, 11],
          look: 'none',
        }),
        rouletteSwipeArea: touchArea(drum.width + 14, 160).with({ at: [0, 0] }),
        steps: column(
          { gap: 12, size: [44, 148], padding: 0, at: [72, 6] },
          { chaptersPreviousBtn: step('previousArrow'), chaptersNextBtn: step('nextArrow') },
        ),
      },
    ),
  }),
});

export const palaceDesignRoundBar = scene({
  path: 'Palace/UiComponents/designRoundBar.object',
  size: [1136, 170],
  grows: 1,
  nodes: itemsBarNodes(itemsInDesignScroll * itemSlot.width),
});

export const palaceChapterIconItem = scene({
  path: 'Palace/UiComponents/chapterIconItem.object',
  max: 5,
  root: 'layoutElement',
  size: [drum.width, heroIconSide],
  nodes: {
    place: picture('dot', { size: [heroIconSide - 4, heroIconSide - 4], pin: 'center', tint: 'panel' }),
    iconHolder: bare(heroIconSide - 8, heroIconSide - 8, { pin: 'center' }),
  },
});

/** Greets the first bonus round. */
export const palaceBonusWelcome = scene({
  path: 'Palace/WelcomePopup/PalaceBonusWelcomePopup.object',
  root: 'popup',
  title: 'Bonus Rounds!',
  nodes: {
    content: column(
      { gap: 14 },
      {
        owl: shining('owl', 130),
        first: label('Your palace is built. Now come the bonus rounds!', { fontSize: 22 }),
        second: label('Each one pays a prize of its own.', { fontSize: 20, color: 'gold' }),
        startBtn: button().with({ label: "Let's go!", tint: 'go', size: [200, 56] }),
      },
    ),
  },
});
