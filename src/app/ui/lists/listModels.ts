import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { TableIndex } from '#engine/nodes/controls/table/TableIndex';
import { TableModel } from '#engine/nodes/controls/table/TableModel';

/** The rows of a list, one for each entry. */
export class SimpleListModel<T> extends TableModel<T> implements Iterable<T> {
  protected readonly entries: T[];

  constructor(entries: Iterable<T> = []) {
    super();
    this.entries = [...entries];
  }

  get columnsCount() {
    return 1;
  }

  get rowsCount() {
    return this.entries.length;
  }

  data({ row }: TableIndex): T {
    return this.entries[row]!;
  }

  [Symbol.iterator]() {
    return this.entries.values();
  }

  /** Returns the entry's index, or -1 when it is not in the list. */
  getIndexByData(entry: T): number {
    return this.entries.indexOf(entry);
  }

  /** Makes the list fill this row's control again. */
  invalidateWithIndex(index: number) {
    if (index >= 0 && index < this.entries.length) this.dataChanged.emit(this.index(index, 0));
  }
}

/** A list whose rows come and go while it is shown. */
export class WrappedPortraitListModel<T> extends SimpleListModel<T> {
  get dataList(): readonly T[] {
    return this.entries;
  }

  indexOf(entry: T): number {
    return this.getIndexByData(entry);
  }

  add(entry: T) {
    this.addAt(this.entries.length, entry);
  }

  addAt(index: number, entry: T) {
    const row = MathHelper.clamp(index, 0, this.entries.length);
    this.entries.splice(row, 0, entry);
    this.rowsInserted.emit(row, 1);
  }

  remove(entry: T): boolean {
    const row = this.indexOf(entry);
    if (row < 0) return false;
    this.entries.splice(row, 1);
    this.rowsRemoved.emit(row, 1);
    return true;
  }
}
