import { Disposable } from '../../resources/Disposable';
import { ComponentColumn } from './ComponentColumn';
import type { Entity } from './Entity';
import { EntityFilter } from './EntityFilter';
import type { SnapshotCollection } from './SnapshotCollection';
import { SystemCollection } from './SystemCollection';

/** A table with a row for each entity and a column for each component, and the systems that work on it. */
export class EntitiesEngine extends Disposable {
  readonly systemCollection = new SystemCollection();
  /** The columns, by component index. */
  readonly columns: ComponentColumn[] = [];
  private readonly componentIndexes = new Map<string, number>();
  /** The registered entities, which are what a filter of no components finds. */
  private readonly everything = new EntityFilter([]);
  private readonly filters = new Map([['', this.everything]]);
  private readonly freeRows: number[] = [];
  private rowCount = 0;
  private capacity = 64;

  /**
   * Returns the index of a component name, and assigns one at the first call. Systems call it once and keep the index.
   */
  getComponentIndex(name: string): number {
    if (!this.componentIndexes.has(name)) {
      this.componentIndexes.set(name, this.columns.push(new ComponentColumn(this.capacity)) - 1);
    }
    return this.componentIndexes.get(name)!;
  }

  getFilterByName(names: readonly string[]): EntityFilter {
    return this.getFilterByIndex(names.map((name) => this.getComponentIndex(name)));
  }

  /** Returns the same filter for the same components, in whichever order they are given. */
  getFilterByIndex(indexes: readonly number[]): EntityFilter {
    const sorted = [...new Set(indexes)].sort((a, b) => a - b);
    return this.filters.get(sorted.join()) ?? this.createFilter(sorted);
  }

  /** Returns a live set. Keep it, and read its `array` in each update. */
  getEntities(filter: EntityFilter): Pick<SnapshotCollection<Entity>, 'array'> {
    return filter.entities;
  }

  update(milliseconds: number) {
    this.systemCollection.update(milliseconds);
  }

  // Entities call the following methods.

  takeRow(): number {
    const row = this.freeRows.pop() ?? this.rowCount++;
    if (row === this.capacity) {
      this.capacity *= 2;
      for (const column of this.columns) column.grow(this.capacity);
    }
    return row;
  }

  releaseRow(row: number) {
    for (const column of this.columns) column.clear(row);
    this.freeRows.push(row);
  }

  review(entity: Entity) {
    for (const filter of this.filters.values()) filter.review(entity);
  }

  protected override onDisposing() {
    this.systemCollection.clear();
    for (const entity of this.everything.entities.array) entity.unregister();
    for (const column of this.columns) column.values.fill(undefined);
  }

  private createFilter(indexes: readonly number[]) {
    const filter = new EntityFilter(indexes);
    this.filters.set(indexes.join(), filter);
    for (const index of indexes) this.columns[index]!.filters.push(filter);
    for (const entity of this.everything.entities.array) filter.review(entity);
    return filter;
  }
}
