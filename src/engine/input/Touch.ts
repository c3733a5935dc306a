import { type IPoint, Vector2D } from '../graphics/math/Vector2D';

export enum TouchDeviceType {
  Mouse,
  Touch,
}

/** A finger, or the mouse, at one moment. */
export class Touch {
  /** In the coordinates of the scene, once it has been translated. */
  readonly location: Vector2D;
  /** It is measured in pixels of the canvas. */
  readonly screenLocation: Vector2D;

  constructor(
    { x, y }: IPoint,
    readonly touchId = 0,
    readonly isPrimary = true,
    readonly deviceType = TouchDeviceType.Mouse,
    readonly time = Date.now(),
  ) {
    this.location = new Vector2D(x, y);
    this.screenLocation = new Vector2D(x, y);
  }

  /** Returns the same finger at the same moment, somewhere else. */
  at(position: IPoint): Touch {
    return new Touch(position, this.touchId, this.isPrimary, this.deviceType, this.time);
  }

  toString() {
    return `Touch:  IsPrimary ${this.isPrimary} TouchId ${this.touchId}(${this.location.x},${this.location.y})`;
  }
}
