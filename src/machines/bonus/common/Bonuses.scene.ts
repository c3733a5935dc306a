import {
  box,
  button,
  column,
  label,
  type NodeContracts,
  picture,
  row,
  scene,
  sound,
  sparks,
  text,
  timed,
  widget,
} from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { amount, shining, space, thing, turningRays } from '#engine/scene/pieces';
import { wheelFace } from '../../framework/components/wheels/Wheels.scene';

/** The frame of a bonus game: its title, bet, hint and win, above a field of 790 by 420 for `nodes`. */
export const bonusBoard = <const N extends NodeContracts>(path: string, title: string, tint: Tint, nodes: N) =>
  scene({
    path,
    root: 'screen',
    look: 'none',
    nodes: {
      blocker: widget('fill', 'fill').with({ pin: 'topLeft' }),
      backdrop: picture('backdrop', { size: ['fill', 'fill'], pin: 'topLeft' }),
      rays: turningRays(1300, { tint }),
      // Its corner stays clear of the quests beside the reels, which news may bring forward.
      frame: column(
        { look: 'window', size: [804, 520], pin: 'top', at: [0, 108], gap: 8, padding: [7, 14], headroom: 20 },
        {
          top: row(
            { size: [790, 42] },
            {
              bet: row(
                { look: 'pill', size: [180, 42], gap: 6 },
                {
                  words: label('Bet', { fontSize: 20, color: 'quiet' }),
                  total_bet: text('0', { size: [110, 32], fontSize: 24 }),
                },
              ),
              before: space,
              hint: text('', { size: [380, 32], fontSize: 24 }),
              after: space,
              win: row(
                { look: 'pill', size: [180, 42], gap: 6, isJoined: true },
                {
                  coin: thing('coin', 30),
                  win_text: text('0', { size: [120, 32], fontSize: 24, color: 'gold' }),
                },
              ),
            },
          ),
          field: box({ look: 'panel', size: [790, 420], gap: 16, padding: 0, flow: 'row' }, nodes),
          heading: picture({ words: title }, { size: [460, 70], pin: 'top', at: [0, -44] }),
        },
      ),
    },
  });

/** A wheel in the middle of the field, with its button on the right and the game's `hero` on the left. */
export const wheelField = (hero: string, sectorCount = 12) => ({
  hero: thing(hero, 150, { pin: 'left', at: [24, -30], motion: 'float' }),
  wheel: timed(
    { default: 0, win: 1000 },
    {
      nodes: {
        face: wheelFace(sectorCount, 380, { pin: 'center', at: [0, 8] }),
        prize: box(
          {
            look: 'pill',
            size: [260, 70],
            pin: 'center',
            at: [0, 8],
            shownIn: ['win'],
            motion: 'springIn',
            overlaps: true,
          },
          { wheel_win_txt: text('25,000', { size: [240, 60], fontSize: 44, color: 'gold' }) },
        ),
        stars: sparks({ size: [420, 400], pin: 'center', shownIn: ['win'] }),
      },
    },
  ).with({ size: [420, 420], pin: 'center' }),
  spinBtn: button().with({ size: [150, 72], tint: 'go', label: 'Spin', fontSize: 34, pin: 'right', at: [18, 0] }),
  wheel_spin_sound: sound(),
  wheel_sounds: timed(
    { default: 0, tick_1: 0, tick_2: 0 },
    { nodes: { tick: sound().with({ shownIn: ['tick_1'] }) } },
  ).with({ at: [0, 0] }),
});

const win = text('25,000', { size: [280, 58], fontSize: 50, color: 'gold' });
const collect = button().with({ size: [220, 60], tint: 'go', label: 'Collect', fontSize: 28 });
const bonusPopup = (path: string, title: string, of: string) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: {
      prize: shining(of, 140),
      caption: text('You have won', { size: [460, 36], fontSize: 28 }),
      total: amount('coin', 'winTxt', win),
      okBtn: collect,
    },
  });

export const totalWinPopup = bonusPopup('SlotBonuses/Common/totalWinPopup.object', 'BONUS WIN', 'money bag');
export const jackpotPopup = bonusPopup('SlotBonuses/Common/jackpotPopup.object', 'JACKPOT', 'trophy');
export const winPopup290 = bonusPopup('SlotBonuses/Bonus{290}/winPopup.object', 'BONUS WIN', 'money bag');
export const winPopup310 = bonusPopup('SlotBonuses/Bonus{3101}}/winPopup.object', 'TREASURE', 'treasure chest');
export const pickWinPopup310 = bonusPopup('SlotBonuses/Bonus{3102}}/winPopup.object', 'TREASURE', 'treasure chest');
export const jackpotPopup343 = bonusPopup('SlotBonuses/Bonus{343}}/jackpotPopup.object', 'JACKPOT', 'trophy');
export const choosePopup343 = scene({
  path: 'SlotBonuses/Bonus{343}}/choosePopup.object',
  root: 'popup',
  title: 'LUCKY WHEEL',
  nodes: {
    prize: shining('four leaf clover', 140),
    words: label('Spin the wheel for coins and jackpots!', { fontSize: 26 }),
    okBtn: collect.with({ label: 'Play' }),
  },
});
export const winPopup343 = scene({
  path: 'SlotBonuses/Bonus{343}}/winPopup.object',
  root: 'popup',
  title: 'BONUS WIN',
  nodes: {
    win_container: timed(
      { show: 0 },
      {
        nodes: {
          win_popup: timed(
            { show: 0 },
            {
              nodes: {
                prize: shining('money bag', 140),
                total: amount('coin', 'totalwin_text', win),
                back_button: collect,
              },
            },
          ).with({ flow: 'column', gap: 12, size: [460, 290] }),
        },
      },
    ),
  },
});
