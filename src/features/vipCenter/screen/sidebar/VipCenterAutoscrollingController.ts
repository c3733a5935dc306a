import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { IVipCenterScrollItemHandler } from '../../data/VipCenterScrollItemHandler';
import { AutoScrollingTimerFinishedEvent } from '../../vipCenterMessages';

export class VipCenterConfig {
  autoscrollSeconds = 4;
}

/** Steps through the feed while the player waits for the lobby, and begins anew after the last item. */
export class VipCenterAutoscrollingController {
  private readonly assets = inject(IDynamicAssetsService);
  private readonly vipCenterScrollItemHandler = inject(IVipCenterScrollItemHandler);
  private readonly listening = listens(this, on(AutoScrollingTimerFinishedEvent, this.moveOn));

  /** This time is in seconds. */
  async getTimerDurationAsync() {
    const config = await this.assets.getObjectAssetWithCache(VipCenterConfig, DynamicAssetKey.VipCenter, 'config');
    return (config ?? new VipCenterConfig()).autoscrollSeconds;
  }

  dispose() {
    this.listening.dispose();
  }

  private moveOn() {
    const { isCurrentItemLast } = this.vipCenterScrollItemHandler;
    if (isCurrentItemLast) this.vipCenterScrollItemHandler.setSidebarItem(0);
    else this.vipCenterScrollItemHandler.next();
  }
}
