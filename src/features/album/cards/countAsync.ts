import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Animator } from '#engine/scene/actions/Animator';

/** Runs a number from one value to another, with the frames of the view. */
export async function countAsync(
  view: SceneUiControlBase,
  duration: number,
  from: number,
  to: number,
  show: (value: number) => void,
  token: CancellationToken,
) {
  token.throwIfCancellationRequested();
  const animator = new Animator(view.framePulse);
  try {
    await animator.interpolateAsync<number>(duration, from, to, show, (a, b, part) => a + (b - a) * part, token);
  } finally {
    animator.dispose();
  }
}
