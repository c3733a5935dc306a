import {
  button,
  container,
  label,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { celebration, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot235Icons = featureIconsScene({ ids: [17, 27] });

/** The icon of the first hero. The others follow. */
const firstHero = 12;
const face = { of: 'machine symbol {0}' } as const;
const present = ['join', 'active', 'ability'];

const card = timed(
  { default: 0, join: 600, active: 0, ability: 900, respin: 600 },
  {
    nodes: {
      plate: picture('card', { size: [104, 83], at: [0, 0] }),
      rays: turningRays(130, { shownIn: ['join', 'ability'] }),
      shadow: picture(face, { size: [54, 54], at: [25, 4], opacity: 0.45, shownIn: ['default', 'respin'] }),
      portrait: picture(face, {
        size: [56, 56],
        at: [24, 3],
        shownIn: present,
        motion: 'pulse',
        movesIn: ['join', 'ability'],
      }),
      stars: sparks({ size: [104, 83], at: [0, 0], shownIn: ['join', 'ability'] }),
    },
  },
).with({ size: [104, 83] });

const skills = ['+3 free spins', 'Wild bows', '+1 re-spin', 'Wins x2'];
const skillOf = (words: string, index: number) =>
  [`skill ${index}`, label(words, { size: [100, 20], at: [2, 60 + 91 * index], fontSize: 15, color: 'gold' })] as const;

const banner = timed(
  { default: 0, show: 600, static: 0, win: 900 },
  {
    nodes: {
      cloth: picture('rim', {
        size: [148, 396],
        pin: 'center',
        shownIn: ['show', 'static', 'win'],
        motion: 'springIn',
        movesIn: ['show'],
      }),
      hero: picture(
        { of: 'machine symbol 2' },
        { size: [136, 372], pin: 'center', shownIn: ['show', 'static', 'win'], motion: 'pulse', movesIn: ['win'] },
      ),
      stars: sparks({ size: [148, 396], pin: 'center', shownIn: ['win'] }),
    },
  },
).with({ size: [150, 396], flow: 'stack' });

/** A bow turns wild: the wild springs in over it, before the reels show it too. */
const wildBow = timed(
  // A little longer than the elf's own show, so that no bow is seen again before the reels have changed.
  { hide: 0, show: 950 },
  {
    nodes: {
      wild: picture(
        { of: 'machine symbol 27' },
        { size: [132, 124], pin: 'center', motion: 'springIn', shownIn: ['show'] },
      ),
    },
  },
).with({ size: [150, 132], flow: 'stack', briefly: ['show'] });

export const slot235Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    // It stands below the reels, in the place of the common frame.
    frame: container({
      darkness: states(['off', 'on'], {
        night: picture('flat', { size: [1800, 1000], at: [-332, -180], tint: 'black', opacity: 0.6 }),
      }).with({ size: [1136, 640], at: [0, 0], overlaps: true }),
      card: picture({ of: 'machine card' }, { size: [776, 428], at: [180, 110] }),
    }).with({ size: [1136, 640], at: [0, 0] }),
    banner_holder: container({ banners: series('banner_{0}', 5, banner) }).with({
      ...reelsBox,
      flow: 'row',
      gap: 0,
      padding: 0,
    }),
    wild_holder: container({ wildCells: series('wild_{0}', 15, wildBow) }).with({ ...reelsBox, columns: 5, gap: 0 }),
    party: container({
      hunters: series('hunter_{0}', 4, card, firstHero),
      ...Object.fromEntries(skills.map(skillOf)),
    }).with({ size: [104, 356], at: [962, 166], flow: 'column', gap: 8, padding: 0 }), // below the pills of missions
    welcome_vo: sound(),
    respin_sound: sound(),
  },
});

const member = states(['out', 'in'], {
  shadow: picture(face, { size: [100, 100], pin: 'center', opacity: 0.2, shownIn: ['out'] }),
  portrait: picture(face, { size: [110, 110], pin: 'center', shownIn: ['in'], motion: 'float' }),
}).with({ size: [120, 120], flow: 'stack' });

/** The free spins are an adventure, on which the whole party goes. */
export const adventureScene = scene({
  path: 'slot/popups/adventure/scene.object',
  root: 'screen',
  states: { default: 0 },
  nodes: {
    words: celebration('ADVENTURE', { pin: 'center', at: [0, -180] }),
    party: row(
      { pin: 'center', at: [0, -40], size: [540, 130], gap: 12 },
      { members: series('member_{0}', 4, member, firstHero) },
    ),
    count: row(
      { look: 'pill', size: [470, 84], pin: 'center', at: [0, 78], gap: 10, motion: 'springIn' },
      {
        totalTxt: text('9', { fontSize: 60, color: 'gold', size: [90, 76] }),
        unit: label('free spins', { fontSize: 34, size: [200, 44] }),
      },
    ),
    sum: states(['hide', 'show'], {
      countTxt: text('6', { fontSize: 24, size: [40, 30], color: 'gold' }),
      plus: label('won, and', { fontSize: 22, size: [100, 30] }),
      addedTxt: text('3', { fontSize: 24, size: [40, 30], color: 'gold' }),
      helper: label('from your party', { fontSize: 22, size: [170, 30] }),
    }).with({ pin: 'center', at: [0, 140], size: [400, 32], flow: 'row', gap: 4, padding: 0 }),
    okBtn: button().with({ label: 'Start', size: [240, 62], fontSize: 30, tint: 'go', pin: 'center', at: [0, 204] }),
    fanfare: sound(),
  },
});
