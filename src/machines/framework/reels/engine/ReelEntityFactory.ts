import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { EntitiesEngine } from '#engine/scene/entities/EntitiesEngine';
import { Entity } from '#engine/scene/entities/Entity';
import { NO_ICON } from '../enumerators/IIconEnumerator';
import { type EntityComponents, EntityExtensions } from './EntityComponents';
import type { InternalReelsConfig } from './InternalReelsConfig';

export class ReelEntityFactory {
  constructor(
    private readonly engine: EntitiesEngine,
    private readonly components: EntityComponents,
    private readonly config: InternalReelsConfig,
  ) {}

  /** Creates the cells of one reel from the top down, the spare ones included. They have no icons yet. */
  createAndInitialize(reel: number): Entity[] {
    return Array.from({ length: this.config.cellsPerReel }, (_, index) => {
      const cell = this.createIcon(reel, index - 1, NO_ICON);
      EntityExtensions.add(cell, this.components.enumerationIndex, index - 1);
      EntityExtensions.add(cell, this.components.relocatedFlag, 0);
      cell.register();
      return cell;
    });
  }

  /** Creates a visible entity at a cell. It is not registered. */
  createIcon(reel: number, line: number, iconId: number): Entity {
    const { position, drawableIndex, reelIndex, lineIndex, visible } = this.components;
    const { symbolSize } = this.config;
    const entity = new Entity(this.engine);
    EntityExtensions.add(entity, position, new Vector2D(symbolSize.x * reel, symbolSize.y * line));
    EntityExtensions.add(entity, drawableIndex, iconId);
    EntityExtensions.add(entity, reelIndex, reel);
    EntityExtensions.add(entity, lineIndex, line);
    EntityExtensions.add(entity, visible, true);
    return entity;
  }
}
