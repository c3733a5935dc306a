import { button, column, label, scene, states } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';

export type Lesson = readonly [of: string, words: string];

/** A picture over some words, shown in one state. */
export const lesson = ([of, words]: Lesson, state: string) =>
  column(
    { gap: 16, pin: 'center', shownIn: [state] },
    { art: shining(of, 140), words: label(words, { size: [440, 64], lines: 2, fontSize: 22 }) },
  );
export const lessonPages = (lessons: readonly Lesson[]) =>
  states(
    lessons.map((_lesson, index) => `Page${index + 1}`) as [string, ...string[]],
    Object.fromEntries(lessons.map((one, index) => [index, lesson(one, `Page${index + 1}`)])) as {},
  ).with({ size: [480, 250] });
export const nextButton = (words = 'Next') => button().with({ size: [190, 52], label: words, tint: 'go' });

/** Declares a popup that explains a game in a few pages. */
export const lessonsScene = (path: string, title: string, lessons: readonly Lesson[]) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: { pages: lessonPages(lessons), nextBtn: nextButton(), closeBtn: button() },
  });
