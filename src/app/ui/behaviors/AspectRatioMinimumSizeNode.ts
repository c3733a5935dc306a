import { AbstractNode } from '#engine/nodes/AbstractNode';
import type { Game } from '#engine/scene/Game';
import { AspectRatio, type IDeviceScreen } from '#framework/services/device/DeviceScreen';

/** While it is in the scene, a layout element keeps its preferred size on screens of 3:2 and wider. */
export class AspectRatioMinimumSizeNode extends AbstractNode {
  constructor(
    game: Game,
    private readonly element: { minimumFromPreffered: boolean },
    private readonly deviceScreen: IDeviceScreen,
  ) {
    super(game);
  }

  protected override onInitialize() {
    super.onInitialize();
    this.game.gameView.displayModeChange.add(this.applyRule, this);
    this.applyRule();
  }

  protected override onDeinitialize() {
    this.game.gameView.displayModeChange.remove(this.applyRule, this);
    super.onDeinitialize();
  }

  private applyRule() {
    this.element.minimumFromPreffered = this.deviceScreen.screenAspectRatio >= AspectRatio.ASPECT_3X_2.ratio;
  }
}
