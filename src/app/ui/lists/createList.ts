import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { ISize } from '#engine/graphics/math/Size';
import { ResizeMode } from '#engine/nodes/controls/table/TableAxis';
import type { TableModel } from '#engine/nodes/controls/table/TableModel';
import { TableNode } from '#engine/nodes/controls/table/TableNode';
import type { DataViewBinding, ListItem, ListItemControl } from './DataViewBinding';

/** A list that scrolls up and down, with rows as high as their controls. Only those on the screen have controls. */
export function createList<T, V extends ListItemControl>(
  binding: DataViewBinding<T, V>,
  size: ISize,
  model?: TableModel<T>,
): TableNode<T, ListItem<V>> {
  const list = new TableNode<T, ListItem<V>>(binding.game, binding);
  list.boundingRect = Rectangle.fromSize(size);
  list.viewportSize = size;
  list.defaultRowResizeMode = ResizeMode.Content;
  list.dataModel = model;
  return list;
}
