import { holder, picture, scene, series, states, timed } from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { slot321PotNames, Slot321StickyConfig } from './Slot321Config';

export const slot321Icons = featureIconsScene({ cash: new Slot321StickyConfig().icons });

const reel = [150, 396] as const;

export const slot321Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot321PotNames),
    reelLights: holder(0, 0)
      .containing({
        lights: series(
          'reel_light_{0}',
          5,
          states(['default', 'near'], {
            rim: outline(reel, 'gold', { at: [0, 0], shownIn: ['near'], motion: 'blink' }),
          }).with({ size: reel }),
        ),
      })
      .with({ ...reelsBox, flow: 'row', gap: 0, padding: 0 }),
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
    ...infoTooltip('Coins stay on the reels, and each bet keeps its own. Fill a reel, and it pays them all!', {
      about: 'monkey face',
    }),
  },
});
