import type { IPoint } from '#engine/graphics/math/Vector2D';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import type { IReelEngine } from '../engine/IReelEngine';
import { BaseAction } from './BaseAction';
import { reelsOf } from './startActions';

export class ListedReelsVelocityAction extends BaseAction {
  constructor(
    private readonly engine: IReelEngine,
    private readonly velocity: IPoint,
    private readonly duration: number,
    private readonly reels: readonly number[],
  ) {
    super();
  }

  protected build() {
    return new FuncIntervalAction(() => {
      for (const reel of this.reels) this.engine.changeVelocity(reel, this.velocity, this.duration);
    });
  }
}

export class FollowingReelsVelocityAction extends ListedReelsVelocityAction {
  constructor(engine: IReelEngine, reel: number, velocity: IPoint, duration: number) {
    super(engine, velocity, duration, reelsOf(engine).slice(reel + 1));
  }
}

export class NextReelVelocityAction extends ListedReelsVelocityAction {
  constructor(engine: IReelEngine, reel: number, velocity: IPoint, duration: number) {
    super(engine, velocity, duration, reelsOf(engine).slice(reel + 1, reel + 2));
  }
}
