import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { BaseAction } from '../../reels/actions/BaseAction';
import { EntityExtensions } from '../../reels/engine/EntityComponents';
import type { IReelEngine } from '../../reels/engine/IReelEngine';

export class ReelMaxVelocityAction extends BaseAction {
  private readonly velocity: Vector2D;

  constructor(
    private readonly engine: IReelEngine,
    private readonly reel: number,
    velocity: IPoint,
  ) {
    super();
    this.velocity = new Vector2D(velocity.x, velocity.y);
  }

  protected build() {
    const { entityCache, entityComponents } = this.engine;
    return new FuncIntervalAction(() => {
      for (const cell of entityCache[this.reel]?.values() ?? []) {
        EntityExtensions.add(cell, entityComponents.maxVelocity, this.velocity.clone());
      }
    });
  }
}
