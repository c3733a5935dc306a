import { ColorTools } from './ColorTools';
import type { Vector2D } from './Vector2D';

export class PolylinePoint {
  constructor(
    readonly point: Vector2D,
    readonly color = ColorTools.WHITE,
  ) {}
}
export class PolylinePoints {
  constructor(readonly points: readonly PolylinePoint[]) {}
}
export class PolylineSheet {
  constructor(readonly lines: readonly PolylinePoints[]) {}
}
