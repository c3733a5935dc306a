import { text, timed, scene, box, column, states, label, row, button } from '#engine/scene/contract';
import { amount, bare, thing, turningRays } from '#engine/scene/pieces';
import { lessonsScene } from '../screen/Lessons.scene';

const cardPlace = bare(200, 250, { pin: 'center', at: [0, -4] });
const number = (value: string) => text(value, { size: [64, 42], fontSize: 32, color: 'gold' });

const flyingStars = ['HideStars', '1star', '2stars', '3stars', '4stars', '5stars'] as const;

export const luckyItemPopup = scene({
  path: 'CollectiblesCommon/LuckyItemPopup/screen.object',
  root: 'popup',
  title: 'Lucky Item',
  size: [700, 480],
  nodes: {
    rays: turningRays(420),
    ribbon: box(
      { look: 'caption', size: [480, 42], pin: 'top', at: [0, 52], flow: 'stack' },
      {
        ribbonPlaceholder: bare(36, 36, { pin: 'left', at: [8, 0] }),
        ribbonTextStates: timed(
          { Intro: 200, Outro: 200 },
          { nodes: { ribbonText: text('Find a new card!', { size: [380, 34], fontSize: 24 }) } },
        ).with({ size: [380, 34] }),
      },
    ),
    simpleCardContainer: cardPlace,
    series: column(
      { gap: 6, pin: 'left', at: [44, 0] },
      {
        clover: thing('four leaf clover', 120, { motion: 'float' }),
        positionText: text('Card 1 of 5', { size: [160, 32], fontSize: 22 }),
      },
    ),
    starsCount: states(['Hide', 'Show'], {
      counter: column(
        { look: 'panel', size: [170, 170], gap: 4, pin: 'center' },
        {
          words: label('Bonus stars', { fontSize: 20 }),
          have: amount('star', 'starCountText', number('0')),
          multiplier: timed(
            { Idle: 0, Multiply: 500 },
            { nodes: { multiplierText: number('x1').with({ pin: 'center' }) } },
          ).with({
            size: [64, 42],
            motion: 'pulse',
            movesIn: ['Multiply'],
          }),
        },
      ),
    }).with({ size: [170, 170], pin: 'right', at: [40, 0] }),
    countBubble: timed(
      { Hide: 0, Show: 1200 },
      {
        nodes: {
          bubble: box(
            { look: 'pill', size: [70, 34], flow: 'stack', shownIn: ['Show'], motion: 'springIn' },
            { bubbleText: text('+3', { size: [60, 28], fontSize: 22, color: 'gold' }) },
          ),
        },
      },
    ).with({ size: [70, 34], pin: 'right', at: [90, -104] }),
    cardStarStates: states(
      flyingStars,
      Object.fromEntries(
        flyingStars
          .slice(1)
          .map((state, index) => [
            state,
            row(
              { gap: -4, pin: 'center', shownIn: [state] },
              Object.fromEntries(Array.from({ length: index + 1 }, (_none, star) => [star, thing('star', 34)])) as {},
            ),
          ]),
      ) as {},
    ).with({ size: [170, 40], pin: 'topLeft' }),
    actions: row(
      { gap: 16, pin: 'bottom', at: [0, 26] },
      {
        switchBtn: button('Up', 'Dis').with({ size: [190, 54], label: 'Switch', tint: 'gold' }),
        claimBtn: button('Up', 'Dis').with({ size: [190, 54], label: 'Take it', tint: 'go' }),
      },
    ),
    infoBtn: button().with({ size: [46, 46], label: '?', tint: 'raised', pin: 'topLeft', at: [20, 20] }),
    closeTooltip: states(['HideTip', 'ShowTip'], {
      tip: box(
        { look: 'window', size: [260, 70], flow: 'stack', shownIn: ['ShowTip'] },
        {
          words: label('Close again to take the card that is shown.', { size: [230, 54], lines: 2, fontSize: 18 }),
        },
      ),
    }).with({ size: [260, 70], pin: 'topRight', at: [10, 46] }),
    closeBtn: button(),
  },
});

export const luckyItemWalkthrough = lessonsScene(
  'CollectiblesCommon/LuckyItemWalkthrough/screen.object',
  'How to Play',
  [
    ['four leaf clover', 'Take the card that is shown, or switch to the next. There is no way back!'],
    ['glowing star', 'Each duplicate that you pass over adds its stars, and they are multiplied.'],
  ],
);

export const luckyItemRewardPopup = scene({
  path: 'CollectiblesCommon/LuckyItemRewardPopup/screen.object',
  root: 'popup',
  title: 'Lucky You!',
  size: [560, 480],
  nodes: {
    rays: turningRays(420, { at: [0, -40] }),
    cardContainer: cardPlace.with({ at: [0, -50], motion: 'springIn' }),
    spares: box(
      { pin: 'bottom', at: [0, 96] },
      { have: amount('star', 'sparesTxt', number('0').with({ size: [90, 42] })) },
    ),
    mainBtn: button().with({ size: [220, 54], label: 'See album', tint: 'go', pin: 'bottom', at: [0, 26] }),
    closeBtn: button(),
  },
});
