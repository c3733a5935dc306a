import { holder, picture, scene, sparks, states } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { freeSpinsScene } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { featureChoicePopup } from '../common/bonuses/FeatureChoice.scene';
import { smallSlots } from '../common/reels/SmallSlots.scene';

export const slot141Icons = featureIconsScene({ ids: [17] });

const title = (words: string, state: string) =>
  picture({ words }, { size: [560, 62], at: [288, 58], shownIn: [state], motion: 'springIn' });
const { title: noTitle, jackpot_panel: pots } = jackpotPanel();
const reelSize = [150, 396] as const;

export const slot141Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: noTitle,
    title_view: states(['title_regular', 'title_walking_wild', 'title_four_slors'], {
      jackpot_panel: { ...pots, shownIn: ['title_regular'] },
      wildTitle: title('The wolf walks', 'title_walking_wild'),
      slotsTitle: title('Four trails', 'title_four_slors'),
    }).with({ size: [1136, 120], at: [0, 0] }),
    ...smallSlots(),
    ...Object.fromEntries(
      [0, 1, 2, 3, 4].map((reel) => [
        `wildHolder0_reel${reel}`,
        holder(...reelSize).with({ size: reelSize, at: [reelsBox.at[0] + 150 * reel, reelsBox.at[1]] }),
      ]),
    ),
    ...infoTooltip('Three trophies win one of the pots above the reels!', {
      buttonId: 'btn_jackpot',
      about: 'trophy',
    }),
  },
});

/** Fills a reel, and walks to the next one while the reels turn. */
export const wildReelScene = scene({
  path: 'slot/wild_reel/wild{0}.object',
  args: [0],
  root: 'control',
  size: reelSize,
  flow: 'stack',
  states: { hide: 0, show: 500, static: 0 },
  nodes: {
    back: picture('rim', { size: [148, 396], pin: 'center', shownIn: ['show', 'static'] }),
    wolf: picture(
      { of: 'machine symbol 15' },
      { size: [136, 380], pin: 'center', shownIn: ['show', 'static'], motion: 'pulse', movesIn: ['show'] },
    ),
    stars: sparks({ size: reelSize, pin: 'center', shownIn: ['show', 'static'] }),
  },
});

export const slot141ChoiceScene = featureChoicePopup(
  { of: 'wolf', name: 'Wolf walk', words: '15 free spins, in which a wild reel walks' },
  { of: 'paw prints', name: 'Four trails', words: '3 free spins on four slots at once' },
);

export const slot141FreeSpinsScene = freeSpinsScene(
  'slot/popups/freespins/scene.object',
  [],
  ['walking_wild', 'four_slors'],
);
