import { container, label, picture, row, scene, sound, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { frameIcon, freeSpinsStart, slot137ReelHolders } from '../common/reSpins/RowReSpins.scene';
import { slot137Icons as icons } from './icons';

export const slot137Jackpots = ['mini', 'minor', 'major', 'mega'] as const;

const usual = featureIconsScene({ cash: icons.coins, sticky: icons.jackpots, empty: [icons.empty] });
export const slot137IconsScene = scene({ ...usual, nodes: { ...usual.nodes, ...frameIcon(icons.frame) } });

const { title, jackpot_panel } = jackpotPanel(slot137Jackpots);
/** The size of the mega jackpot, which stands first. */
const pot = [188, 46] as const;
const amount = [188, 30] as const;

export const slot137Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title,
    jackpot_holder: container({
      jackpot_panel: jackpot_panel.with({ at: [0, 0] }),
      jackpot_locked: timed(
        // What is shown briefly gives way to the first state, in which the pot stands open.
        { show: 0, unlocked: 900, locked: 0 },
        {
          nodes: {
            shade: picture('tile', { size: amount, at: [0, 16], tint: 'black', shownIn: ['locked'] }),
            condition: row(
              { size: amount, at: [0, 16], gap: 4, padding: 0, shownIn: ['locked'] },
              {
                lock: thing('locked', 24),
                from: label('BET', { fontSize: 16 }),
                locked_bet_txt: text('2,000', { size: [84, 26], fontSize: 19, color: 'gold' }),
              },
            ),
            open: thing('unlocked', 44, { pin: 'center', shownIn: ['unlocked'], motion: 'springIn' }),
          },
        },
      ).with({ size: pot, at: [0, 0], briefly: ['unlocked'] }),
    }).with({ size: [776, 50], at: [180, 61] }),
    ...slot137ReelHolders,
    free_spins_start: freeSpinsStart('CAST OFF!'),
    ...infoTooltip('Six coins start re-spins. Golden symbols win the pots!', {
      about: 'coin',
      denomination: 'Mega pot: bet at least',
    }),
  },
});

export const slot137Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { moon_landing: sound(), unlock_mega_jackpot: sound() },
});
