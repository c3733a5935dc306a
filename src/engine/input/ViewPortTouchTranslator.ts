import type { IRectangle } from '../graphics/math/RectangleBase';
import { RectangleF } from '../graphics/math/RectangleF';
import { type IPoint, Vector2D } from '../graphics/math/Vector2D';
import type { Touch } from './Touch';

/** Projects points from a coordinate system into a view port. */
export class ViewPortTouchTranslator {
  readonly coordinateSystem = new RectangleF();
  readonly viewPort = new RectangleF();

  constructor(coordinateSystem: IRectangle, viewPort: IRectangle) {
    this.coordinateSystem.copyFrom(coordinateSystem);
    this.viewPort.copyFrom(viewPort);
  }

  translatePoint({ x, y }: IPoint, out = new Vector2D()): Vector2D {
    const { coordinateSystem: from, viewPort: to } = this;
    return out.set(to.x + ((x - from.x) * to.width) / from.width, to.y + ((y - from.y) * to.height) / from.height);
  }

  /** A copy whose `location` is translated. */
  translateTouch(touch: Touch): Touch {
    const translated = touch.at(touch.screenLocation);
    this.translatePoint(touch.screenLocation, translated.location);
    return translated;
  }
}
