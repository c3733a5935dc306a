import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ValueRecord } from '#core/records/ValueRecord';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { RandomUtils } from '#engine/RandomUtils';

export interface IWatermarkIconsConfig {
  readonly watermarkIcons: readonly number[];
  /** By group, its icon ids. */
  readonly watermarkIconsMapDictionary?: ReadonlyMap<number, readonly number[]>;
  readonly isShowWatermarksOnSlotStart: boolean;
  readonly maxWatermarkOnIconAmount: number;
}
export const IWatermarkIconsConfig = service<IWatermarkIconsConfig>('IWatermarkIconsConfig');

/** What one icon carries. */
export class WatermarkItem {
  constructor(public count = 0) {}
}

export class WatermarkPlacement<TItem = WatermarkItem> extends ValueRecord {
  position = new Vector2D();
  info: TItem | undefined = undefined;
}

export interface IWatermarkDataProvider<TItem = WatermarkItem> {
  readonly watermarkIcons: readonly number[];
  /** Whether the icons carry watermarks when the machine opens. */
  getInitialWatermarksState(): boolean;
  createInfo(iconId: number): TItem;
}
export const IWatermarkDataProvider = service<IWatermarkDataProvider>('IWatermarkDataProvider');

export class FixedWatermarkDataProvider implements IWatermarkDataProvider {
  constructor(
    protected readonly watermarkIconsConfig = inject(IWatermarkIconsConfig),
    protected readonly itemClass: new (count?: number) => WatermarkItem = WatermarkItem,
  ) {}

  get watermarkIcons() {
    return this.watermarkIconsConfig.watermarkIcons;
  }

  getInitialWatermarksState() {
    return true;
  }

  createInfo(_iconId: number) {
    return new this.itemClass();
  }
}

export class RandomWatermarkDataProvider extends FixedWatermarkDataProvider {
  override getInitialWatermarksState() {
    return this.watermarkIconsConfig.isShowWatermarksOnSlotStart;
  }

  /** The greatest count is never drawn. */
  override createInfo(_iconId: number) {
    return new this.itemClass(RandomUtils.next(1, this.watermarkIconsConfig.maxWatermarkOnIconAmount));
  }
}

/** Says what is drawn for an item. All icons may share one node. */
export interface IWatermarkStateProvider<TItem = WatermarkItem> {
  initializeAsync?(token: CancellationToken): Promise<void>;
  getWatermarkState(item: TItem): { readonly node: AbstractNode } | undefined;
}
export const IWatermarkStateProvider = service<IWatermarkStateProvider>('IWatermarkStateProvider');
