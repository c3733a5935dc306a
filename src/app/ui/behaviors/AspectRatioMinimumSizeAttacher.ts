import { inject } from '../../../core/di/inject';
import { ContainerNode } from '../../../engine/nodes/ContainerNode';
import { IDeviceScreen } from '../../../framework/services/device/DeviceScreen';
import { AspectRatioMinimumSizeNode } from './AspectRatioMinimumSizeNode';
import { SceneBehaviourBase } from './SceneBehaviourBase';

type BoundsLayoutHolder = { readonly layoutElement?: { minimumWidth: number; minimumFromPreffered: boolean } };

/** Lets the bounds layout elements of a scene shrink only on narrow screens. */
export class AspectRatioMinimumSizeAttacher extends SceneBehaviourBase {
  private readonly deviceScreen = inject(IDeviceScreen);

  attachTo(root: ContainerNode) {
    for (const { layoutElement } of root.findByType(ContainerNode) as BoundsLayoutHolder[]) {
      if (layoutElement?.minimumFromPreffered !== undefined && layoutElement.minimumWidth !== 0)
        root.addChild(new AspectRatioMinimumSizeNode(root.game, layoutElement, this.deviceScreen));
    }
  }
}
