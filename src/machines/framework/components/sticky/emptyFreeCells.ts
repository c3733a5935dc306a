import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { StickyWildEntityManager } from '../../reels/icons/StickyWildEntityManager';

/** Shows nothing but the icons that stay, when their re-spins begin. */
export function emptyFreeCells(
  engine: IReelEngine,
  { viewReels, stickyIndexes }: Pick<SpinResponse, 'viewReels' | 'stickyIndexes'>,
  emptyIconId: number,
) {
  const isHeld = (reel: number, line: number) => stickyIndexes.includes(line * viewReels.length + reel);
  const reels = viewReels.map((icons, reel) => icons.map((icon, line) => (isHeld(reel, line) ? icon : emptyIconId)));
  StickyWildEntityManager.forceUpdateNew(engine, reels);
}
