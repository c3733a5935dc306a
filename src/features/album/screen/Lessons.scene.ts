import { button, scene } from '#engine/scene/contract';
import { type Lesson, lessonPages } from '../../common/tutorials/howToPlayScene';

export const nextButton = (words = 'Next') => button().with({ size: [190, 52], label: words, tint: 'go' });

/** Declares a popup that explains a game in a few pages. */
export const lessonsScene = (path: string, title: string, lessons: readonly Lesson[]) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: { pages: lessonPages(lessons), nextBtn: nextButton(), closeBtn: button() },
  });
