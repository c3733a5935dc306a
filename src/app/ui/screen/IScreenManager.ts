import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { Rectangle } from '#engine/graphics/math/Rectangle';
import type { RectangleF } from '#engine/graphics/math/RectangleF';
import type { GameOrientation } from '#framework/util/GameOrientation';

/** The rectangle in which scenes are laid out, and which way round it stands. */
export interface IScreenManager {
  orientation: GameOrientation;
  readonly isLandscapeOrientation: boolean;
  readonly isPortraitOrientation: boolean;
  readonly coordinateSystem: Readonly<Rectangle>;
  readonly projection: Readonly<RectangleF>;
  /** Is emitted before the screen turns, so its listeners still see the old orientation. */
  readonly beforeOrientationChanged: Signal<[orientation: GameOrientation]>;
  readonly orientationChanged: Signal<[orientation: GameOrientation]>;
  readonly coordinateSystemChanged: Signal<[coordinateSystem: Readonly<Rectangle>]>;
  readonly projectionChanged: Signal<[projection: Readonly<RectangleF>]>;
}
export const IScreenManager = service<IScreenManager>('IScreenManager');
