import { button, scene } from '#engine/scene/contract';
import { type Lesson, lessonPages, turnPageButton } from '../../common/tutorials/howToPlayScene';

const size = [190, 52] as const;
export const nextButton = (words = 'Next') => button().with({ size, label: words, tint: 'go' });
export const turnLessonButton = () => turnPageButton(size, 20);

/** Declares a popup that explains a game in a few pages. */
export const lessonsScene = (path: string, title: string, lessons: readonly Lesson[]) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: { pages: lessonPages(lessons), nextBtn: turnLessonButton(), closeBtn: button() },
  });
