import { ValueRecord } from '#core/records/ValueRecord';
import { ColorTools } from './ColorTools';
import { Vector2D } from './Vector2D';

export class PolylinePoint extends ValueRecord {
  constructor(
    public point = new Vector2D(),
    public color = ColorTools.WHITE,
  ) {
    super();
  }
}

export class PolylinePoints extends ValueRecord {
  constructor(public points: readonly PolylinePoint[] = []) {
    super();
  }

  override copyFrom(other: this): this {
    this.points = other.points.map((point) => point.clone());
    return this;
  }

  override equalsUntyped(other: unknown): boolean {
    return other instanceof PolylinePoints && areAllEqual(this.points, other.points);
  }
}

export class PolylineSheet extends ValueRecord {
  constructor(public lines: readonly PolylinePoints[] = []) {
    super();
  }

  override copyFrom(other: this): this {
    this.lines = other.lines.map((line) => line.clone());
    return this;
  }

  override equalsUntyped(other: unknown): boolean {
    return other instanceof PolylineSheet && areAllEqual(this.lines, other.lines);
  }
}

const areAllEqual = (ones: readonly ValueRecord[], others: readonly ValueRecord[]) =>
  ones.length === others.length && ones.every((one, index) => one.equalsUntyped(others[index]));
