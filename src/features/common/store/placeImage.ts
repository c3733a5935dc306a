import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { arrangeInRow } from '../rewards/icons/placeInRow';

/** Makes the image the holder's only child, fitted into it. Returns false when either of them is gone. */
export function placeImage(holder: ContainerNode, image: AbstractNode | undefined): boolean {
  if (!image || holder.isDisposed) {
    image?.dispose();
    return false;
  }
  arrangeInRow(holder, [image]);
  holder.setSingleChild(image);
  return true;
}
