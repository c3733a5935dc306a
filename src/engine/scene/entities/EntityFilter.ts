import type { Entity } from './Entity';
import { SnapshotCollection } from './SnapshotCollection';

/** The registered entities that have all of some components. Its engine keeps it up to date. */
export class EntityFilter {
  readonly entities = new SnapshotCollection<Entity>();

  constructor(readonly componentIndexes: readonly number[]) {}

  /** Adds the entity to the filter or removes it, according to its current components. */
  review(entity: Entity) {
    if (entity.isRegistered && entity.hasComponents(this.componentIndexes)) this.entities.add(entity);
    else this.entities.remove(entity);
  }
}
