import { AbstractSystem } from '#engine/scene/entities/AbstractSystem';
import type { EntitiesEngine } from '#engine/scene/entities/EntitiesEngine';
import type { Entity } from '#engine/scene/entities/Entity';
import { type ComponentHandle, type EntityComponents, EntityExtensions } from '../EntityComponents';

/** Speeds are given in pixels for one update of this many milliseconds. */
export const UPDATE_LENGTH = 1000 / 60;

/** A system of the reel engine that works on the entities with the selected components. */
export abstract class ReelSystem extends AbstractSystem {
  protected readonly selected: { readonly array: readonly Entity[] };

  constructor(
    engine: EntitiesEngine,
    protected readonly components: EntityComponents,
    ...selection: ComponentHandle[]
  ) {
    super(engine);
    this.selected = EntityExtensions.getEntities(engine, ...selection);
  }
}
