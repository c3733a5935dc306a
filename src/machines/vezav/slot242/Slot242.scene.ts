import { label, picture, row, scene, sound, text, timed } from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { goodFortune } from '../../framework/components/goodFortune/GoodFortune.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { bankIcon } from '../common/cashIcons/BankIcon.scene';
import { frameGlow, rowReelHolders } from '../common/reels/RowReels.scene';
import { Slot242SlotConfig, slot242Pigs } from './Slot242Config';

const { regular, respins, chest } = new Slot242SlotConfig();
const [bank] = regular.bankPigIcons;
export const slot242Icons = featureIconsScene({
  cash: slot242Pigs.filter((icon) => icon !== bank),
  sticky: [bank, respins.plusSpinIconId],
  ids: [...chest.chestWildIds, regular.fakeBankPigIconId, regular.fakeWildIconId],
  empty: [respins.emptyIconId],
});

const counter = <const Id extends string>(textId: Id, of: string, words: string, top: number) =>
  timed(
    { default: 0, update: 500 },
    {
      nodes: {
        [`plate of ${of}`]: picture('window', { size: [116, 110], at: [0, 0] }),
        [`art of ${of}`]: thing(of, 50, { at: [33, 4], motion: 'pulse', movesIn: ['update'] }),
        [`name of ${of}`]: label(words, { size: [104, 20], at: [6, 56], fontSize: 15 }),
        [textId]: text('0', { size: [104, 30], at: [6, 76], fontSize: 24, color: 'gold' }),
      } as Record<Id, ReturnType<typeof text>>,
    },
  ).with({ size: [116, 110], at: [958, top], briefly: ['update'] });

export const slot242Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: picture('none', { size: [1, 1], at: [0, 0] }),
    super_jackpot: timed(
      { default: 0, win: 1500 },
      {
        nodes: {
          superPlate: row(
            { look: 'tile', size: [520, 48], at: [0, 0], tint: 'accent', gap: 10, motion: 'pulse', movesIn: ['win'] },
            {
              superArt: thing('pig face', 42),
              superWords: label(`SUPER JACKPOT · ${respins.pigsForJackpot} pigs`, { size: [270, 34], fontSize: 21 }),
              super_jackpot_txt: text('0', { size: [150, 36], fontSize: 28, color: 'gold' }),
            },
          ),
        },
      },
    ).with({ size: [520, 48], at: [308, 61], briefly: ['win'] }),
    ...rowReelHolders(3),
    sticky_holder: overReels,
    copper_pig: counter('copper_pig_txt', 'pig', 'COPPER PIGS', 180),
    red_pig: counter('red_pig_txt', 'boar', 'OTHER PIGS', 298),
    frame_glow: frameGlow,
    start_respin_popup: timed(
      { default: 0, show: 1300 },
      {
        nodes: {
          startRays: turningRays(620, { shownIn: ['show'] }),
          startHero: thing('pig face', 200, { pin: 'center', shownIn: ['show'], motion: 'springIn' }),
          startWords: picture(
            { words: 'PIGS STAY!' },
            { size: [520, 110], pin: 'center', at: [0, 130], shownIn: ['show'] },
          ),
        },
      },
    ).with({ ...reelsBox, flow: 'stack', briefly: ['show'], overlaps: true }),
    ...goodFortune(),
  },
});

export const slot242Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { red_pig_win: sound(), copper_pig_win: sound(), bank_pig_win: sound() },
});

export const slot242PigScene = bankIcon('sticky_pig', slot242Pigs);
export const slot242JackpotScene = winPopup('slot/popups/super_jackpot/scene.object', 'SUPER JACKPOT');
