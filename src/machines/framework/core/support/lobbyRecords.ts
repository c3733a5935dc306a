import { ValueRecord } from '#core/records/ValueRecord';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

// What the lobby's pieces say of machines.

export class PromotionMultiplierInfo<Promotion = unknown> extends ValueRecord {
  promotions: readonly Promotion[] = [];
  percent = 0;
  multiplier = 0;

  static create<Promotion>(promotions: readonly Promotion[] | undefined, percent: number, multiplier: number) {
    return Object.assign(new PromotionMultiplierInfo<Promotion>(), {
      promotions: promotions ?? [],
      percent,
      multiplier,
    });
  }
}
export class MachineSupportInfo {
  isSupported = false;
  gameSubTypeId = 0;
  assetId = 0;
}
export class LobbyMachineInfos {
  featuredMachineInfo: MachineSupportInfo | undefined;
  tallMachineInfo: MachineSupportInfo | undefined;
  eliteMachineInfo: MachineSupportInfo | undefined;
}
export class AvailableViewsInfo {
  constructor(
    public availableViewCount = 0,
    public transactionKey = '',
  ) {}
}
export class CoinsAnimationOverlayParams {
  constructor(
    public holder: ContainerNode,
    public coinsAnimationContainer: ContainerNode,
    public overlayIntroAsync: () => Promise<void>,
    public overlayOutroAsync: () => Promise<void>,
  ) {}
}
