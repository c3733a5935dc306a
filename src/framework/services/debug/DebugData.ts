import { ValueRecord } from '#core/records/ValueRecord';
import { ColorF } from '#engine/graphics/math/ColorF';
import type { GameTime } from '#engine/scene/GameTime';

export const DebugColors: Readonly<Record<'normal' | 'important' | 'warning' | 'critical', Readonly<ColorF>>> = {
  normal: ColorF.WHITE,
  important: new ColorF(0.4, 1, 0.4, 1),
  warning: new ColorF(1, 0.85, 0.2, 1),
  critical: new ColorF(1, 0.3, 0.3, 1),
};

export class DebugLine extends ValueRecord {
  constructor(
    public text = '',
    public color = DebugColors.normal,
  ) {
    super();
  }

  static create(text: string, color?: Readonly<ColorF>): DebugLine {
    return new DebugLine(text, color);
  }

  override equalsUntyped(other: unknown): boolean {
    return other instanceof DebugLine && other.text === this.text && other.color.equals(this.color);
  }

  override toString(): string {
    return this.text;
  }
}

export enum DebugDisplayMode {
  FullInfo,
  ShortInfo,
}

/** One item of the developer overlay. */
export class DebugData {
  data: DebugLine;
  displayMode = DebugDisplayMode.FullInfo;

  constructor(line = new DebugLine()) {
    this.data = line.clone();
  }

  /** Called in every frame while the overlay shows. */
  update(_frameTime: GameTime) {}
}
