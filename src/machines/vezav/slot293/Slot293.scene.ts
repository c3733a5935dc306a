import { picture, row, scene, states, text } from '#engine/scene/contract';
import { outline } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { spinsWonPopup } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';

export const jackpotIcon = 17;
export const slot293Jackpots = ['mini', 'major', 'grand'];
/** They fill the reels around the vipers when the machine is opened in the middle of re-spins. */
export const reSpinIcons = [21, 22, 23, 24, 25, 26, 27, 28] as const;
export const slot293Icons = featureIconsScene({ ids: reSpinIcons, sticky: [jackpotIcon] });

export const slot293Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot293Jackpots),
    bg: states(['default', 'rs_bg'], {
      rim: outline([776, 428], 'stop', { at: [0, 0], shownIn: ['rs_bg'] }),
    }).with({ size: [776, 428], at: [180, 110] }),
    ...infoTooltip('Vipers that stay form lines. More lines win a higher pot, and with it all those below!', {
      about: 'snake',
    }),
  },
});

const prize = (words: string) =>
  row(
    { look: 'pill', size: [360, 46], pin: 'center', at: [0, -190], gap: 8 },
    {
      caption: picture({ words }, { size: [170, 34] }),
      prizeTxt: text('400', { fontSize: 30, color: 'gold', size: [150, 38] }),
    },
  );
const start = spinsWonPopup('slot/popups/respins/start.object', 'RE-SPINS', 're-spins', ['mode_0', 'mode_1', 'mode_2']);
export const startReSpinScene = scene({ ...start, nodes: { ...start.nodes, worth: prize('Each pays') } });
const scatter = spinsWonPopup('slot/popups/scatter_game/scene.object', 'FREE SPINS');
export const scatterGameScene = scene({ ...scatter, nodes: { ...scatter.nodes, won: prize('You win') } });
