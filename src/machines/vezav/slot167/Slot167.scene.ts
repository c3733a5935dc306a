import { flyingCoins, label, picture, scene, states, timed } from '#engine/scene/contract';
import { shining, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { reelsBox, reelSets } from '../../framework/screen/scene/Slot.scene';

export const slot167Icons = featureIconsScene();
export const slot167PotNames = ['mini', 'minor', 'major'];

const holders = Object.entries(reelSets([reelsBox, reelsBox])).filter(([key]) => !key.startsWith('reelBacks'));
const whole = { size: reelsBox.size, at: [0, 0] } as const;
const kernels = [70, 220, 375, 530, 680];

export const slot167Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot167PotNames),
    // The reels of the free spins cover the regular ones, which stay in sight below them.
    free_reels: states(['hide', 'show'], {
      freeBacks: picture({ of: 'machine card' }, { ...whole, shownIn: ['show'] }),
      freeReelBacks: picture({ of: 'machine reels' }, { ...whole, shownIn: ['show'] }),
    }).with(reelsBox),
    ...Object.fromEntries(holders),
    popping: timed(
      { default: 0, pop: 900 },
      {
        nodes: Object.fromEntries(
          kernels.map((x, index) => [
            `kernel ${index}`,
            thing('popcorn', 70, {
              at: [x - 35, 300 - 60 * (index % 2)],
              shownIn: ['pop'],
              motion: ['springIn', 'float'],
            }),
          ]),
        ),
      },
    ).with({ ...reelsBox, briefly: ['pop'] }),
    popcorn: timed(
      { hide: 0, show: 2200 },
      {
        nodes: {
          shade: picture('tile', { ...whole, tint: 'black', opacity: 0.7, shownIn: ['show'] }),
          bucket: shining('popcorn', 210, { pin: 'center', at: [0, -50], shownIn: ['show'] }),
          rain: flyingCoins({ size: [480, 360], pin: 'center', shownIn: ['show'] }),
          words: picture(
            { words: 'POPCORN TIME' },
            { size: [560, 90], pin: 'center', at: [0, 92], shownIn: ['show'], motion: 'springIn' },
          ),
          factor: label('All wins count twice', {
            size: [420, 34],
            fontSize: 28,
            pin: 'center',
            at: [0, 154],
            shownIn: ['show'],
          }),
        },
      },
    ).with(reelsBox),
  },
});
