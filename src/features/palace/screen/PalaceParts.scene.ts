import {
  box,
  button,
  column,
  label,
  picture,
  progress,
  row,
  scene,
  sparks,
  sprite,
  text,
  timed,
} from '#engine/scene/contract';
import { amount, bare, thing, turningRays } from '#engine/scene/pieces';

export const palaceChapterProgressBar = scene({
  path: 'Palace/UiComponents/chapterProgressBar.object',
  size: [310, 56],
  nodes: {
    ground: picture('pill', { size: [310, 52], pin: 'center' }),
    castle: thing('castle', 42, { pin: 'left', at: [6, 0] }),
    chapterProgress: progress({ size: [150, 16], at: [54, 30], tint: 'gold' }),
    progressText: text('{0}/{1}', { size: [150, 24], at: [54, 5], fontSize: 18 }),
    prize: row(
      { gap: 4, pin: 'right', at: [12, 0] },
      { coin: thing('coin', 24), prizeText: text('500K', { size: [58, 26], fontSize: 19, color: 'gold' }) },
    ),
    lightningAnim: timed(
      { Hide: 0, SHOW: 500 },
      { nodes: { short: sparks({ size: [150, 40], pin: 'center', shownIn: ['SHOW'] }) } },
    ).with({ size: [150, 40], at: [54, 8], look: 'none', overlaps: true }),
    lightningAnimLong: timed(
      { Hide: 0, SHOW: 1000 },
      { nodes: { long: sparks({ size: [300, 50], pin: 'center', shownIn: ['SHOW'] }) } },
    ).with({ size: [300, 50], at: [4, 3], look: 'none', overlaps: true }),
  },
});

export const palaceBuildButton = scene({
  path: 'Palace/UiComponents/buildButton.object',
  size: [130, 110],
  nodes: {
    buildBtn: button('Up', 'Dis')
      .with({ size: [122, 92], label: '', tint: 'go', pin: 'bottom', at: [0, 4], padding: 0 })
      .containing({
        face: column(
          { gap: 0 },
          { hammer: thing('hammer', 50), words: label('Build', { fontSize: 24, size: [100, 28] }) },
        ),
      }),
    readyStates: timed(
      { Hide: 0, Show: 200 },
      {
        nodes: {
          badge: box(
            { look: 'badge', size: [34, 34], shownIn: ['Show'] },
            { readyText: text('3', { size: [30, 26], fontSize: 20 }) },
          ),
        },
      },
    ).with({ size: [34, 34], pin: 'topRight', at: [0, 0], look: 'none', overlaps: true }),
  },
});

export const palaceMenu = scene({
  path: 'Palace/UiComponents/menu.object',
  size: [48, 44],
  nodes: { menuBtn: button('Up', 'Dis').with({ size: [44, 44], label: 'i', pin: 'center', padding: 0 }) },
});

const step = <const Key extends string>(key: Key) =>
  button('Up', 'Dis')
    .with({ size: [54, 56], label: '', tint: 'raised', padding: 0 })
    .containing({ [key]: sprite('arrowRight', { size: [30, 30], pin: 'center' }) } as Record<
      Key,
      ReturnType<typeof sprite>
    >);
export const palaceNavigationButtons = scene({
  path: 'Palace/UiComponents/navigationButtons.object',
  size: [56, 124],
  nodes: { arrows: column({ gap: 10, size: [56, 124] }, { upBtn: step('upArrow'), downBtn: step('downArrow') }) },
});

export const palacePrizesPopup = scene({
  path: 'Palace/UiComponents/prizesPopup.object',
  root: 'popup',
  title: 'Your Palace',
  about: 'castle',
  nodes: {
    lines: column(
      { gap: 10 },
      {
        first: label('Spin to earn stars, and build your rooms with them.', { fontSize: 20 }),
        second: label('Each finished chapter pays its prize!', { fontSize: 20 }),
        chapter: row(
          { gap: 14 },
          {
            chapterWords: label('This chapter', { fontSize: 22, size: [190, 30], align: 'right' }),
            chapterCoin: thing('coin', 34),
            chapterPrizeText: text('1,000,000', { size: [170, 36], fontSize: 28, color: 'gold', align: 'left' }),
          },
        ),
        all: row(
          { gap: 14 },
          {
            allWords: label('All chapters', { fontSize: 22, size: [190, 30], align: 'right' }),
            allBag: thing('money bag', 34),
            allPrizesText: text('3,500,000', { size: [170, 36], fontSize: 28, color: 'gold', align: 'left' }),
          },
        ),
      },
    ),
    closeBtn: button(),
  },
});

/** What was won beside the reels, before it is put up. */
export const palaceSpecialItemPopup = scene({
  path: 'Palace/SpecialItemPurchasedPopup/popup.object',
  root: 'popup',
  title: 'For your palace!',
  nodes: {
    rays: box(
      { size: [200, 180] },
      {
        shine: turningRays(300),
        pictureHolder: bare(160, 160, { pin: 'center', motion: 'float' }),
      },
    ),
    leaves: amount('herb', 'leavesText', text('+20 leaves', { size: [190, 38], fontSize: 28, color: 'gold' })),
    hammerHolder: bare(80, 70),
    putUpBtn: button('Up', 'Dis').with({ label: 'Put it up', tint: 'go', size: [200, 56] }),
  },
});

/** A better box has brought it with a better tool. */
export const palaceSpecialItemHammer = scene({
  path: 'Palace/SpecialItemPurchasedPopup/hammer{1}.object',
  args: [1, 2, 3],
  size: [80, 70],
  nodes: { hammer: thing('hammer and wrench', 64, { pin: 'center', motion: 'shake' }) },
});
