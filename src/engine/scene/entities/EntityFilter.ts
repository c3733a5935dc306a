import type { Entity } from './Entity';
import { SnapshotCollection } from './SnapshotCollection';

/** The registered entities that have all of some components. Its engine keeps it up to date. */
export class EntityFilter {
  readonly entities = new SnapshotCollection<Entity>();

  constructor(readonly componentIndexes: readonly number[]) {}

  /** Takes the entity in or lets it go, as it is now. */
  review(entity: Entity) {
    if (entity.isRegistered && entity.hasComponents(this.componentIndexes)) this.entities.add(entity);
    else this.entities.remove(entity);
  }
}
