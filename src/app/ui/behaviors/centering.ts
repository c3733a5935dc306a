import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import { IScreenManager } from '../screen/IScreenManager';
import { SceneBehaviourBase } from './SceneBehaviourBase';

/** Puts a node's position and origin into the middle of the screen as it is now. */
export class ScreenCenteringBehavior extends SceneBehaviourBase {
  protected readonly screenManager = inject(IScreenManager);

  attachTo({ transformModel }: ContainerNode) {
    const { width, height } = this.screenManager.projection;
    transformModel.setPosition(width / 2, height / 2);
    transformModel.setOrigin(width / 2, height / 2);
  }
}

/** Moves a popup so that its box lies in the middle of the screen as it is now. */
export class LobbyPopupCenteringBehavior extends SceneBehaviourBase {
  protected readonly screenManager = inject(IScreenManager);
  private readonly deviceScreen = inject(IDeviceScreen);

  attachTo(node: ContainerNode) {
    this.deviceScreen.centerPopupInLobby(this.screenManager, node, node, true);
  }
}

/** Centres a popup again when the window changes its shape. */
export class PopupV3Behavior extends ScreenCenteringBehavior {
  override attachTo(node: ContainerNode) {
    this.owns(this.screenManager.projectionChanged.add(() => super.attachTo(node), this));
  }
}

/** Centres one of the older popups again when the window changes its shape. */
export class ObsoletePopupBehavior extends LobbyPopupCenteringBehavior {
  override attachTo(node: ContainerNode) {
    this.owns(this.screenManager.projectionChanged.add(() => super.attachTo(node), this));
  }
}
