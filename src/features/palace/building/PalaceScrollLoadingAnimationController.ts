import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PalaceBuildingViewController } from './PalaceBuildingViewController';

/** Further than this, the way to a level is not shown. */
const longWay = 2;

/** Hides the building behind clouds while it moves over many levels. */
export class PalaceScrollLoadingAnimationController {
  constructor(private readonly viewController: PalaceBuildingViewController) {}

  async moveAsync(from: number, to: number, token: CancellationToken) {
    const { viewController: view } = this;
    if (Math.abs(to - from) <= longWay) return view.scrollToOffsetAsync(view.contentOffsetOf(to), token);
    try {
      await view.showCloudsAsync(true, token);
      view.scrollToBlockWithoutAnimation(to);
    } finally {
      if (!token.isCancellationRequested) await view.showCloudsAsync(false, token);
    }
  }
}
