import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { MachineEnvironment } from '../../core/MachineEnvironment';

/** Says whether an answer shows sticky wilds, and where they are drawn. */
export class StickyWildPlacement {
  constructor(public stickyIconIndex: number) {}

  initialize(_context: Pick<MachineEnvironment, 'slotParams'>) {}

  isActive(response: SpinResponse) {
    return response.stickyIndexes.length > 0;
  }

  /** The offset moves a wild only sideways. */
  getPosition(reel: number, line: number, iconSize: IPoint, offset: IPoint) {
    return new Vector2D(Math.ceil(reel * iconSize.x + offset.x), line * iconSize.y);
  }
}

/** Serves reels whose first and last stand half an icon higher. */
export class EdgeReelsStickyWildPlacement extends StickyWildPlacement {
  private reelCount = 0;

  override initialize({ slotParams }: Pick<MachineEnvironment, 'slotParams'>) {
    this.reelCount = slotParams.reelCount;
  }

  override getPosition(reel: number, line: number, iconSize: IPoint, offset: IPoint) {
    const position = super.getPosition(reel, line, iconSize, offset);
    if (reel === 0 || reel === this.reelCount - 1) position.y -= iconSize.y / 2;
    return position;
  }
}

abstract class ModeStickyWildPlacement extends StickyWildPlacement {
  protected abstract readonly isForCollectibleMode: boolean;

  constructor(
    stickyWildId: number,
    private readonly collectibleModeIds: readonly number[],
  ) {
    super(stickyWildId);
  }

  override isActive(response: SpinResponse) {
    const isCollectibleMode = this.collectibleModeIds.includes(response.freeSpinModeId);
    return super.isActive(response) && isCollectibleMode === this.isForCollectibleMode;
  }
}

export class CollectibleModeStickyWildPlacement extends ModeStickyWildPlacement {
  protected readonly isForCollectibleMode = true;
}

export class RegularModeStickyWildPlacement extends ModeStickyWildPlacement {
  protected readonly isForCollectibleMode = false;
}
