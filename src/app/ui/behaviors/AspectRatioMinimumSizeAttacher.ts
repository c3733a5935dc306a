import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { BoundsLayoutElementNode } from '#engine/nodes/layout/LayoutElementNode';
import { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import { AspectRatioMinimumSizeNode } from './AspectRatioMinimumSizeNode';
import { SceneBehaviourBase } from './SceneBehaviourBase';

/** Lets the bounds layout elements of a scene shrink only on narrow screens. */
export class AspectRatioMinimumSizeAttacher extends SceneBehaviourBase {
  private readonly deviceScreen = inject(IDeviceScreen);

  attachTo(root: ContainerNode) {
    for (const { layoutElement } of root.findByType(BoundsLayoutElementNode)) {
      if (layoutElement.minimumSize.width === 0) continue;
      root.addChild(new AspectRatioMinimumSizeNode(root.game, layoutElement, this.deviceScreen));
    }
  }
}
