import { column, type NodeContracts, picture, row, scene, series, sound, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel, jackpotPopup } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { smallSlots, smallSlotSize } from '../common/reels/SmallSlots.scene';

export const slot119Icons = featureIconsScene();

const whole = { size: smallSlotSize, at: [0, 0] } as const;

/** A slot that is not open yet shows a lock and, if it is the next one, the coins that it still needs. */
const lockOf = (slot: number): NodeContracts => ({
  [`shade of ${slot}`]: picture('tile', { ...whole, tint: 'black', opacity: 0.55, shownIn: ['locked', 'next'] }),
  [`lock of ${slot}`]: thing('locked', 84, { pin: 'center', shownIn: ['locked'] }),
  [`price of ${slot}`]: row(
    { look: 'pill', size: [170, 72], pin: 'center', gap: 4, padding: 0, shownIn: ['next'] },
    {
      [`missing in ${slot}`]: text('3', { id: 'more_txt', size: [44, 60], fontSize: 48, color: 'gold' }),
      [`coin of ${slot}`]: thing('coin', 58),
      [`open lock of ${slot}`]: thing('unlocked', 48),
    },
  ),
});

export const slot119Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(),
    ...smallSlots(['locked', 'next'], lockOf),
    ...infoTooltip('In free spins, every three coins add one more set of reels, up to four!', { about: 'coin' }),
    coin_panel: states(['hide', 'static'], {
      card: column(
        { look: 'window', size: [104, 124], gap: 4, padding: 4, shownIn: ['static'] },
        { collected: thing('coin', 72), coins_txt: text('0/3', { size: [92, 32], fontSize: 28, color: 'gold' }) },
      ),
    }).with({ size: [104, 124], at: [962, 166] }),
    flyingCoins: series(
      'coin_fly_{0}',
      6,
      states(['default', 'show'], {
        coin: thing('coin', 64, { at: [0, 0], shownIn: ['show'] }),
      }).with({ size: [64, 64], at: [0, 0] }),
    ),
  },
});

export const slot119JackpotPopup = scene({ ...jackpotPopup, path: 'slot/popups/coin_jackpot/scene.object' });

export const slot119Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { fs_start_music: sound(), fs_music: sound(), coin_fly_start: sound(), coin_fly_end: sound() },
});
