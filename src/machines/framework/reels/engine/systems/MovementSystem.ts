import type { Vector2D } from '#engine/graphics/math/Vector2D';
import type { EntitiesEngine } from '#engine/scene/entities/EntitiesEngine';
import type { EntityComponents } from '../EntityComponents';
import { ReelSystem, UPDATE_LENGTH } from './ReelSystem';

/** Moves every entity that has a position and a velocity. */
export abstract class MovementSystem extends ReelSystem {
  constructor(engine: EntitiesEngine, components: EntityComponents) {
    super(engine, components, components.position, components.velocity);
  }
}

/** Adds the velocity once for each sixtieth of a second, so reels spin equally fast on every screen. */
export class PerUpdateMovementSystem extends MovementSystem {
  update(elapsed: number) {
    const updates = elapsed / UPDATE_LENGTH;
    const entities = this.selected.array;
    for (let index = 0; index < entities.length; index++) {
      const position = entities[index]!.get<Vector2D>(this.components.position.index)!;
      const velocity = entities[index]!.get<Vector2D>(this.components.velocity.index)!;
      position.x += velocity.x * updates;
      position.y += velocity.y * updates;
    }
  }
}
