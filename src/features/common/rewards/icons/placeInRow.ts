import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { OperationCanceledException } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { LinearLayoutGroupNode } from '#engine/nodes/layout/LinearLayoutGroupNode';

/**
 * Adds controls to a holder as one centred row, made smaller where it would not fit. A layout places them by itself. If
 * the holder was disposed while they loaded, they are disposed and the call is cancelled.
 */
export function placeInRow(holder: ContainerNode, controls: readonly SceneUiControlBase[], gap = 8) {
  if (holder.isDisposed) {
    for (const control of controls) control.dispose();
    throw new OperationCanceledException();
  }
  const nodes = controls.map(({ rootNode }) => rootNode);
  if (!(holder instanceof LinearLayoutGroupNode)) arrangeInRow(holder, nodes, gap);
  for (const node of nodes) holder.addChild(node);
}

export function arrangeInRow(holder: ContainerNode, nodes: readonly AbstractNode[], gap = 8) {
  const room = holder.boundingRect;
  const width = nodes.reduce((sum, node) => sum + node.boundingRect.width + gap, -gap);
  const height = Math.max(...nodes.map((node) => node.boundingRect.height));
  const scale = room.width && room.height ? Math.min(1, room.width / width, room.height / height) : 1;
  let x = room.x + (room.width - scale * width) / 2;
  for (const { transformModel, boundingRect } of nodes) {
    transformModel.setOrigin(0, 0);
    transformModel.setScale(scale);
    transformModel.setPosition(x, room.y + (room.height - scale * boundingRect.height) / 2);
    x += scale * (boundingRect.width + gap);
  }
}
