import { picture, row, scene, text, timed } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { FiveTierJackpotPanelConfig } from '../../framework/components/jackpots/jackpotRecords';
import { featureBetJackpots } from '../../framework/components/jackpots/Jackpots.scene';
import { chipsPanel } from '../../framework/components/randomFeatures/RandomFeatures.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

/** What a wild shows while it lands. */
export const landingWild = 58;

export const slot180Icons = featureIconsScene({ ids: [landingWild] });

export const slot180Jackpots = new FiveTierJackpotPanelConfig();

export const slot180Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...chipsPanel({ of: 'pool 8 ball' }, 'bowling'),
    ...featureBetJackpots(slot180Jackpots),
    ...infoTooltip('Three trophies win one of the five pots beside the reels. A higher bet makes them bigger!', {
      buttonId: 'btn_jackpot',
      about: 'trophy',
    }),
    strike: timed(
      { default: 0, show: 1400 },
      {
        nodes: {
          rays: turningRays(420, { shownIn: ['show'] }),
          words: picture(
            { words: 'STRIKE!' },
            { size: [420, 110], pin: 'center', at: [0, -50], shownIn: ['show'], motion: 'springIn' },
          ),
          prize: row(
            { look: 'pill', size: [260, 72], pin: 'center', at: [0, 50], shownIn: ['show'], motion: 'springIn' },
            { strike_txt: text('3 x bet', { fontSize: 46, color: 'gold', size: [230, 60] }) },
          ),
        },
      },
    ).with({ ...reelsBox, briefly: ['show'] }),
  },
});
