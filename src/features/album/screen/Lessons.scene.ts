import { scene, states, column, label, button } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';

/** Declares a popup that explains a game in a few pages, each a picture over some words. */
export const lessonsScene = (path: string, title: string, pages: readonly [of: string, words: string][]) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: {
      pages: states(
        pages.map((_page, index) => `Page${index + 1}`) as [string, ...string[]],
        Object.fromEntries(
          pages.map(([of, words], index) => [
            index,
            column(
              { gap: 16, pin: 'center', shownIn: [`Page${index + 1}`] },
              { art: shining(of, 140), words: label(words, { size: [440, 64], lines: 2, fontSize: 22 }) },
            ),
          ]),
        ) as {},
      ).with({ size: [480, 250] }),
      nextBtn: button().with({ size: [190, 52], label: 'Next', tint: 'go' }),
      closeBtn: button(),
    },
  });
