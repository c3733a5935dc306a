import { MathHelper } from '../../../graphics/math/MathHelper';
import type { ISize } from '../../../graphics/math/Size';
import { type IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import type { IFramePulse } from '../../../scene/IFramePulse';
import { ScrollBehaviour } from './ScrollBehaviour';

const longestTurn = 400;

/** Comes to rest on whole pages only; a fling or the wheel turns one page. */
export class StickyScrollBehaviour extends ScrollBehaviour {
  constructor(
    pulse: IFramePulse,
    public pageSize: ISize,
  ) {
    super(pulse);
  }

  override scrollBy(offset: IPoint, step: IPoint, time: number) {
    if (!this.turnsPage(offset, step, time)) return;
    const { width, height } = this.pageSize;
    const next = Vector2D.add(offset, { x: Math.sign(step.x) * width, y: Math.sign(step.y) * height });
    this.glide.start(offset, this.restingPlace(next, Vector2D.ZERO), longestTurn);
  }

  protected override restingPlace(offset: IPoint, fling: IPoint) {
    return this.clamp(
      pageStart(offset.x, fling.x, this.pageSize.width),
      pageStart(offset.y, fling.y, this.pageSize.height),
    );
  }

  protected override glideTime(distance: number, speed: number) {
    return Math.min(super.glideTime(distance, speed), longestTurn);
  }
}

/** Of the two pages that are partly shown, the one that is nearer to where the fling would end. */
function pageStart(offset: number, fling: number, pageLength: number) {
  if (pageLength <= 0) return offset;
  const page = offset / pageLength;
  const flungTo = Math.round((offset + 2 * fling) / pageLength);
  return pageLength * MathHelper.clamp(flungTo, Math.floor(page), Math.ceil(page));
}
