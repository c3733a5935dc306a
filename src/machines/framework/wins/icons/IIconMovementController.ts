import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** An icon that stands over the reels as a control of its own. */
export interface IMovingIcon {
  readonly rootNode: AbstractNode;
  winMultiplier?: number;
}

/** A cell is a point with the reel as x and the line as y. */
export interface IIconMovementController {
  getIcon(cell: IPoint): IMovingIcon | undefined;
  /** Puts the icon over the cell, and empties the cell below it. The icon that stood there is disposed. */
  addIcon(cell: IPoint, icon: IMovingIcon): void;
  removeIcon(cell: IPoint): void;
  /** Resolves when the icon has arrived, and at once for a cell without an icon. */
  moveAsync(from: IPoint, to: IPoint, token?: CancellationToken): Promise<void>;
}
export const IIconMovementController = service<IIconMovementController>('IIconMovementController');
