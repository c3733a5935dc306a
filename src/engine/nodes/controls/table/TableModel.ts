import { Signal } from '#core/signals/Signal';
import { TableIndex } from './TableIndex';

type Range = [first: number, count: number];

/** The data of a table. A subclass raises the signals after it has changed. */
export abstract class TableModel<T = unknown> {
  readonly columnsInserted = new Signal<Range>();
  readonly columnsRemoved = new Signal<Range>();
  readonly rowsInserted = new Signal<Range>();
  readonly rowsRemoved = new Signal<Range>();
  /** The cell has to be shown anew. */
  readonly dataChanged = new Signal<[index: TableIndex]>();

  abstract get columnsCount(): number;
  abstract get rowsCount(): number;
  abstract data(index: TableIndex): T;

  index(row: number, column: number) {
    return new TableIndex(row, column, this);
  }
}
