import {
  button,
  column,
  label,
  picture,
  row,
  scene,
  scroll,
  scrollBar,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';
import { pageSize } from '../QuestCenter.scene';

export const questCenterBingePage = scene({
  path: 'QuestCenter/BingePage/scene.object',
  size: pageSize,
  nodes: {
    pointsTxt: text('20 / 60 points', { size: [300, 40], at: [16, 4], fontSize: 28, color: 'gold', align: 'left' }),
    gainStates: timed(
      { Hide: 0, Gained: 1100 },
      {
        nodes: {
          bubble: row(
            { look: 'badge', size: [150, 40], padding: 0, gap: 6, motion: 'springIn', shownIn: ['Gained'] },
            { scroll: thing('scroll', 28), gainTxt: text('+20', { size: [84, 30], fontSize: 24 }) },
          ),
        },
      },
    ).with({ size: [150, 40], at: [330, 4] }),
    paymentButtonHolder: bare(170, 46, { at: [602, 0] }),
    shelfStates: states(['Regular', 'Prime'], {
      shelf: picture('tile', { size: [772, 152], at: [0, 0], tint: 'raised', shownIn: ['Prime'] }),
    }).with({ size: [772, 152], at: [0, 200] }),
    barArea: scroll({ size: [772, 290], at: [0, 60], look: 'none' }).containing({
      primeHeadStates: states(['Regular', 'Prime'], {
        primeHead: row(
          { at: [0, 0], gap: 0, padding: 0, flow: 'column', shownIn: ['Prime'] },
          { crown: thing('crown', 42), words: label('Prime', { size: [60, 24], fontSize: 18, color: 'gold' }) },
        ),
      }).with({ size: [60, 70], at: [8, 188] }),
      barHolder: bare(700, 110, { at: [26, 10] }),
    }),
    scrollStates: states(['Hide', 'Show'], {
      scrollbar: scrollBar(740, 8)
        .with({ at: [0, 0], shownIn: ['Show'] })
        .containing({ thumb: sprite('dot', { tint: 'accent', size: [48, 8], at: [0, 0] }) }),
    }).with({ size: [740, 8], at: [16, 358] }),
    hint: label('Quests bring points. Press a prize to see all of it.', {
      size: [760, 28],
      at: [6, 372],
      fontSize: 19,
    }),
  },
});

/** Below each milestone stands what the Prime Pass adds. */
export const questCenterPrimePrize = scene({
  path: 'QuestCenter/BingePage/milestone.object',
  max: 8,
  size: [112, 132],
  nodes: {
    primeBtn: button()
      .with({ size: [112, 132], at: [0, 0], look: 'none', padding: 0, label: '' })
      .containing({ primeHolder: bare(108, 84) }),
    primeStates: states(['LOCKED', 'UNLOCKED', 'CHECKED'], {
      lock: thing('locked', 32, { shownIn: ['LOCKED'] }),
      open: thing('unlocked', 32, { shownIn: ['UNLOCKED'], motion: 'springIn' }),
      tick: thing('check mark button', 32, { shownIn: ['CHECKED'], motion: 'springIn' }),
    }).with({ size: [34, 34], at: [39, 100], flow: 'stack' }),
  },
});

export const questCenterPrimeButton = scene({
  path: 'QuestCenter/BingePage/paymentButton.object',
  max: 2,
  size: [170, 46],
  nodes: {
    buttonStates: timed(
      { None: 0, Regular: 0, TimerWeekly: 0, SubscriptionActivated: 0, SubscriptionCanceled: 0, Expired: 900 },
      {
        nodes: {
          buyBtn: button()
            .with({ size: [170, 46], tint: 'gold', padding: 0, label: '', shownIn: ['Regular'] })
            .containing({
              offer: row(
                { size: [164, 40], gap: 6, padding: 0 },
                { crown: thing('crown', 28), words: label('Prime Pass', { size: [108, 28], fontSize: 20 }) },
              ),
            }),
          active: row(
            {
              size: [170, 46],
              gap: 6,
              padding: 0,
              look: 'pill',
              shownIn: ['TimerWeekly', 'SubscriptionActivated', 'SubscriptionCanceled'],
            },
            {
              activeCrown: thing('crown', 28),
              timeTxt: text('6 days', { size: [100, 28], fontSize: 20, color: 'gold' }),
            },
          ),
          ended: row(
            { size: [170, 46], gap: 6, padding: 0, look: 'pill', shownIn: ['Expired'] },
            {
              endedCrown: thing('crown', 28, { motion: 'shake' }),
              endedWords: label('Ended', { size: [100, 28], fontSize: 20 }),
            },
          ),
        },
      },
    ).with({ size: [170, 46], at: [0, 0], flow: 'stack' }),
  },
});

/** Covers the page until the player has read that his pass is over. */
export const primePassExpiredDim = scene({
  path: 'QuestCenter/BingePage/expiredDim.object',
  size: pageSize,
  nodes: {
    dimStates: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          closeDimBtn: button().with({ size: pageSize, at: [0, 0], look: 'dim', padding: 0, label: '' }),
          tooltip: column(
            { look: 'window', size: [440, 270], pin: 'center', gap: 10 },
            {
              crown: shining('crown', 84),
              words: label('Your Prime Pass has ended', { size: [400, 32], fontSize: 26 }),
              more: label('Get a new one, and you miss no prize!', { size: [410, 24], fontSize: 17 }),
              activateStates: states(['Hide', 'Show'], {
                activateBtn: button().with({ size: [220, 54], label: 'Get it again', fontSize: 24, tint: 'gold' }),
              }).with({ size: [220, 54] }),
            },
          ),
        },
      },
    ).with({ size: pageSize, at: [0, 0] }),
  },
});
