import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ISize } from '#engine/graphics/math/Size';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';

/** An item that lies over the reels. Its place and size count in cells. */
export class TileMapItemRecord {
  constructor(
    public itemId = 0,
    public position: IPoint = { x: 0, y: 0 },
    public size: ISize = { width: 0, height: 0 },
  ) {}
}

export interface IPositionedItemCalculator {
  getPositionedItemsInfo(response: SpinResponse): readonly TileMapItemRecord[];
}
export const IPositionedItemCalculator = service<IPositionedItemCalculator>('IPositionedItemCalculator');

export interface IPositionedItemsProcessor {
  /** An empty list takes away what was shown. */
  processItemsAsync(items: readonly TileMapItemRecord[], token: CancellationToken): Promise<void>;
}
export const IPositionedItemsProcessor = service<IPositionedItemsProcessor>('IPositionedItemsProcessor');

/** Shows the items of the current answer. */
export class PositionedItemController {
  private readonly responseProvider = inject(IResponseProvider);
  private readonly positionedItemCalculator = inject(IPositionedItemCalculator);
  private readonly positionedItemsProcessor = inject(IPositionedItemsProcessor);

  showAsync(token: CancellationToken) {
    const items = this.positionedItemCalculator.getPositionedItemsInfo(this.responseProvider.current);
    return this.positionedItemsProcessor.processItemsAsync(items, token);
  }
}
