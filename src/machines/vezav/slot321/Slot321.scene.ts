import { box, holder, picture, row, scene, sound, states, text, timed } from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene, iconPrice } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { sceneSwitcherNodes } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { prizeWheel } from '../../framework/components/wheels/Wheels.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { Slot321MainConfig, slot321PotNames, slot321ReelHeights } from './Slot321Config';

const { stickyConfig, slotConfig } = new Slot321MainConfig();
const coinIcons = stickyConfig.icons.filter((icon) => !slotConfig.jackpotIcons.includes(icon));
const cellWidth = 150;
const cellHeight = 132;

export const slot321Icons = featureIconsScene({
  cash: coinIcons,
  sticky: slotConfig.jackpotIcons,
});

/** A coin that flies from its reel into the win box. */
export const stickyCoinScene = scene({
  path: 'slot/sticky_coin/scene.object',
  root: 'control',
  size: [cellWidth, cellHeight],
  flow: 'stack',
  max: 8,
  states: Object.fromEntries(stickyConfig.icons.map((icon) => [`coin_${icon}`, 0])),
  nodes: {
    ...Object.fromEntries(
      stickyConfig.icons.map((icon) => [
        `face ${icon}`,
        picture({ of: `machine symbol ${icon}` }, { size: [132, 124], pin: 'center', shownIn: [`coin_${icon}`] }),
      ]),
    ),
    price: row(
      { look: 'pill', size: [128, 38], at: [11, 88], shownIn: coinIcons.map((icon) => `coin_${icon}`) },
      { price_txt: iconPrice },
    ),
  },
});

const light = (height: number) => {
  const size = [cellWidth, height * cellHeight] as const;
  return states(['default', 'near'], {
    rim: outline(size, 'gold', { at: [0, 0], shownIn: ['near'], motion: 'blink' }),
  }).with({ size });
};

/** The icons of a short reel are cut off at these plates, which close both of its ends. */
const plates = slot321ReelHeights.flatMap((height, reel) => {
  const closed = ((3 - height) * cellHeight) / 2;
  const plate = (top: number) =>
    picture('flat', {
      size: [cellWidth - 8, closed - 6],
      at: [reel * cellWidth + 4, top],
      tint: 'gold',
      opacity: 0.35,
    });
  return closed ? [plate(6), plate(reelsBox.size[1] - closed)] : [];
});

export const slot321Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    reelBacks: box(reelsBox, {
      backs: picture({ of: 'machine reels' }, { size: reelsBox.size, at: [0, 0] }),
      ...Object.fromEntries(plates.map((plate, index) => [`plate ${index}`, plate])),
    }),
    ...sceneSwitcherNodes,
    ...jackpotPanel(slot321PotNames),
    reelLights: holder(0, 0)
      .containing(
        Object.fromEntries(
          slot321ReelHeights.map((height, reel) => [
            `reel_light_${reel}`,
            light(height).with({ at: [reel * cellWidth, ((3 - height) * cellHeight) / 2] }),
          ]),
        ),
      )
      .with({ ...reelsBox, padding: 0 }),
    [stickyConfig.holder]: overReels,
    indicator: states(['default', 'show'], {
      plate: row(
        { look: 'pill', size: [104, 46], at: [0, 0], shownIn: ['show'] },
        {
          coin: thing('coin', 30),
          collected_txt: text('12', { size: [56, 38], fontSize: 28, color: 'gold' }),
        },
      ),
    }).with({ size: [104, 46], at: [962, 296] }),
    character: timed(
      { default: 0, cheer: 900 },
      {
        nodes: {
          card: picture('window', { size: [104, 120], at: [0, 0] }),
          rays: turningRays(180, { shownIn: ['cheer'] }),
          monkey: thing('monkey face', 84, { at: [10, 18], motion: 'shake', movesIn: ['cheer'] }),
        },
      },
    ).with({ size: [104, 120], at: [962, 166], briefly: ['cheer'] }),
    ...prizeWheel(8),
    [stickyConfig.collectSound]: sound(),
    ...infoTooltip('Coins stay on the reels, and each bet keeps its own. Fill a reel, and the wheel multiplies them!', {
      about: 'monkey face',
    }),
  },
});
