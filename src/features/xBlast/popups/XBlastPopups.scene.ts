import { box, button, column, container, holder, row, scene, text } from '#engine/scene/contract';
import type { NodeContracts } from '#engine/scene/contract';
import { shining, thing, turningRays } from '#engine/scene/pieces';

const wide = { size: [200, 56], fontSize: 24 } as const;
const goBtn = (label: string) => button('Up', 'Dis').with({ ...wide, label, tint: 'go' });
const calmBtn = (label: string) => button().with({ ...wide, label, tint: 'raised' });

/** A picture, up to three lines of text and a row of buttons. */
const message = <const N extends NodeContracts, const B extends NodeContracts>(
  name: string,
  title: string,
  art: N,
  buttons: B,
) =>
  scene({
    path: `XBlast/Popups/${name}.object`,
    root: 'popup',
    title,
    nodes: {
      body: column(
        { gap: 12, size: [480, 'fit'] },
        {
          art: box({}, art),
          linesText: text('Well done', { fontSize: 22, size: [470, 88], lines: 3 }),
          choices: row({ gap: 12 }, buttons),
        },
      ),
      closeBtn: button(),
    },
  });

export const welcomePopup = message(
  'welcome',
  'XBlast',
  { hero: shining('firecracker', 130) },
  { okBtn: goBtn('Play') },
);
export const goNextBoardPopup = message(
  'goNextBoard',
  'Board cleared',
  { hero: shining('gem stone', 130) },
  { okBtn: goBtn('Next board') },
);
export const rushGoNextBoardPopup = message(
  'rushGoNextBoard',
  'Board cleared',
  { hero: shining('gem stone', 130) },
  { buyBtn: calmBtn('Get picks'), okBtn: goBtn('Next board') },
);
export const goAgainPopup = message(
  'goAgain',
  'All boards cleared',
  { rays: turningRays(280), logoHolder: holder(140, 140).with({ look: 'none' }) },
  { okBtn: goBtn('Go again') },
);
export const losePopup = message(
  'lose',
  'Out of picks',
  { hero: thing('pick', 130) },
  { spinBtn: calmBtn('Spin'), buyBtn: goBtn('Get picks') },
);

export const tutorialScreen = scene({
  path: 'XBlast/Tutorial/screen.object',
  root: 'popup',
  title: 'How to play',
  nodes: {
    body: column(
      { gap: 12 },
      {
        pageHolder: holder(460, 250),
        arrows: row(
          { gap: 12 },
          { backBtn: button('Up', 'Dis').with({ ...wide, tint: 'raised' }), nextBtn: goBtn('Next') },
        ),
      },
    ),
    closeBtn: button(),
  },
});

export const tutorialPage = scene({
  path: 'XBlast/Tutorial/page.object',
  max: 3,
  size: [460, 250],
  nodes: {
    page: container({
      placeholderPage: holder(160, 160).with({ look: 'none' }),
      pageText: text('Spin to fill the bar', { fontSize: 24, size: [450, 66], lines: 2 }),
    }).with({ size: [460, 250], flow: 'column', gap: 12 }),
  },
});
