import { box, button, column, type NodeContracts, row, scene, text } from '#engine/scene/contract';

const wide = { size: [200, 56], fontSize: 24 } as const;
/** The button that leads on. */
export const goBtn = (label: string) => button('Up', 'Dis').with({ ...wide, label, tint: 'go' });
/** Any other button beside it. */
export const calmBtn = (label: string) => button('Up', 'Dis').with({ ...wide, label, tint: 'raised' });

interface Message<N extends NodeContracts, B extends NodeContracts> {
  readonly title: string;
  /** The picture: `{ hero: shining('gem stone', 130) }`. */
  readonly art: N;
  /** `{ leaveBtn: calmBtn('Leave'), buyBtn: goBtn('Get keys') }` */
  readonly buttons: B;
}

/** Declares a popup of a picture, up to three lines of text and a row of buttons, for a `MessagePopup`. */
export const messageScene = <const N extends NodeContracts, const B extends NodeContracts>(
  path: string,
  { title, art, buttons }: Message<N, B>,
) =>
  scene({
    path,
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
