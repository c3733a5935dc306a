import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

/**
 * Puts the picture into the middle of the holder, as large as it can be without distortion, in place of the former one.
 */
export function showFitted(picture: AbstractNode | undefined, holder: ContainerNode) {
  if (!picture) return;
  const box = holder.boundingRect;
  const size = picture.boundingRect;
  const scale = Math.min(box.width / size.width, box.height / size.height);
  picture.transformModel.setScale(scale);
  picture.transformModel.setPosition((box.width - size.width * scale) / 2, (box.height - size.height * scale) / 2);
  holder.setSingleChild(picture);
}
