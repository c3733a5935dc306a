import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { IScreenManager } from '#app/ui/screen/IScreenManager';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SkuId } from '#framework/enums/SkuId';
import { RewardFlight } from '../../common/rewards/collecting/RewardFlight';
import { lobbyFlyingIcon, slotFlyingIcon } from './Indicator.scene';

/** A wheel that flies from the middle of the screen to where the super bonus waits, and is gone then. */
class WheelIconFlyingControl extends ui(SceneUiControlBase, lobbyFlyingIcon) {
  private readonly screen = inject(IScreenManager);
  private readonly flight = new RewardFlight();

  flyAsync(token: CancellationToken) {
    const { width, height } = this.screen.coordinateSystem;
    const middle = { x: width / 2, y: height / 2 };
    return this.flight.flyAsync(this.rootNode, [this.nodes.wheel], SkuId.GoldenWheelSpin, middle, token);
  }
}
export class SuperBonusLobbyWheelIconFlyingControl extends WheelIconFlyingControl {}
export class SuperBonusSlotWheelIconFlyingControl extends ui(WheelIconFlyingControl, slotFlyingIcon) {}
