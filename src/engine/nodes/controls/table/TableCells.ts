import type { ContainerNode } from '../../ContainerNode';
import { type IDataViewBinding, type IScrollItem, OrderedScrollItem } from './scrollItems';
import type { TableIndex } from './TableIndex';

/** A scroll item with the data that it shows. */
export class TableCell<T, Item extends IScrollItem> extends OrderedScrollItem<Item> {
  declare readonly scrollItem: Item;

  constructor(
    index: TableIndex,
    scrollItem: Item,
    public data: T,
    readonly kind: unknown,
  ) {
    super(index, scrollItem);
  }
}

/** The views of a table: those in sight, and those that wait, out of the scene, to be used again. */
export class TableCells<T, Item extends IScrollItem> {
  shown: TableCell<T, Item>[] = [];
  private spare: TableCell<T, Item>[] = [];

  constructor(
    private readonly holder: ContainerNode,
    private readonly binding: IDataViewBinding<T, Item> | undefined,
  ) {}

  at(index: TableIndex) {
    return this.shown.find((cell) => cell.index.equals(index));
  }

  show(index: TableIndex, data: T): TableCell<T, Item> | undefined {
    const { binding } = this;
    if (!binding) return undefined;
    const kind = binding.kindOf ? binding.kindOf(data) : (data as object | undefined)?.constructor;
    const place = this.spare.findLastIndex((cell) => cell.kind === kind);
    const cell =
      place >= 0
        ? this.spare.splice(place, 1)[0]!
        : new TableCell(index, binding.createScrollItem(data, index), data, kind);
    cell.index = index;
    cell.data = data;
    this.shown.push(cell);
    for (const view of cell.scrollItem.views) this.holder.addChild(view);
    binding.setData?.(cell.scrollItem, data, index);
    return cell;
  }

  releaseWhere(isGone: (cell: TableCell<T, Item>) => boolean) {
    const gone = this.shown.filter(isGone);
    this.shown = this.shown.filter((cell) => !gone.includes(cell));
    for (const cell of gone) {
      this.binding?.release?.(cell.scrollItem);
      for (const view of cell.scrollItem.views) this.holder.removeChild(view);
      if (this.binding?.setData) this.spare.push(cell);
      else disposeViews(cell);
    }
  }

  dispose() {
    this.releaseWhere(() => true);
    this.spare.splice(0).forEach(disposeViews);
  }
}

function disposeViews({ scrollItem }: { scrollItem: IScrollItem }) {
  for (const view of scrollItem.views) view.dispose();
}
