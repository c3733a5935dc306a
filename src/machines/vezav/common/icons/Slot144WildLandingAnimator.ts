import { BaseLandingAnimator } from '../../../framework/components/landing/landingAnimators';
import type { IconIndex } from '../../../framework/reels/data/cells';
import { StickyWildEntityManager } from '../../../framework/reels/icons/StickyWildEntityManager';

/** A wild that lands is shown as another icon while its landing plays. */
export class Slot144WildLandingAnimator extends BaseLandingAnimator {
  /** Without one the wild itself plays. */
  readonly substituteIconId: number | undefined = undefined;

  protected override async landAsync({ reel, line, drawableIndex }: IconIndex) {
    const { reelEngine: engine, substituteIconId: icon = drawableIndex } = this;
    const substitute = StickyWildEntityManager.substituteEntity(engine, reel, line, drawableIndex, icon);
    await engine.startAnimationAsync(substitute, this.animationOf(icon));
    substitute.dispose();
  }
}
