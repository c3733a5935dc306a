import { service } from '#core/di/service';
import { int, list } from '#core/records/fields';

// Angles are in degrees.

export enum WheelDirection {
  Left,
  Right,
}

export class WheelUtils {
  static asCircleAngle(angle: number) {
    return ((angle % 360) + 360) % 360;
  }

  /** The angle by which a wheel turns from `current` to `target`. */
  static getDistance(target: number, current: number, direction = WheelDirection.Right) {
    return WheelUtils.asCircleAngle(direction === WheelDirection.Right ? target - current : current - target);
  }

  /** Divides the circle evenly. The middle of the first sector is at 0. */
  static createSectors<Content>(contents: readonly Content[]) {
    const width = 360 / contents.length;
    return contents.map(
      (content, index) =>
        new WheelSector(index, content, new WheelSegment((index - 0.5) * width, (index + 0.5) * width)),
    );
  }
}

export class RotationSpeed {
  readonly anglePerMillisecond: number;

  constructor(rotationsPerSecond: number) {
    this.anglePerMillisecond = (360 * rotationsPerSecond) / 1000;
  }
}

export class WheelSegment {
  medianAngle: number;

  constructor(
    public startAngle: number,
    public endAngle: number,
  ) {
    this.medianAngle = (startAngle + endAngle) * 0.5;
  }
}
export class WheelSector<Content = unknown> {
  constructor(
    public index: number,
    public content: Content,
    public segment: WheelSegment,
  ) {}
}
export class WheelSectorCell<Content = unknown> {
  constructor(
    public sectorIndex: number,
    public cellIndex: number,
    public cellCount: number,
    public content: Content,
  ) {}
}

export class WheelSubSectorConfig {
  displayIndex = int();
  prizeId = int();
}
export class WheelSectorConfig extends WheelSubSectorConfig {
  subSectors = list(WheelSubSectorConfig);
}
export interface IWheelSectorsConfig {
  readonly sectorConfig?: readonly WheelSectorConfig[];
  readonly dualJackpotSectors?: readonly number[];
}
export const IWheelSectorsConfig = service<IWheelSectorsConfig>('IWheelSectorsConfig');
export class WheelSectorsSection implements IWheelSectorsConfig {
  sectorConfig = list(WheelSectorConfig, []);
}
export class DualJackpotSectorsSection implements IWheelSectorsConfig {
  dualJackpotSectors = list(int, []);
}

export class WheelRotationSettings {
  sectorsCount = 16;
  startDuration = 1000;
  rotationDuration = 100;
  stopDuration = 1000;
  rotationFrequency = 1;
}
export class EightSectorWheelRotationSettings extends WheelRotationSettings {
  override sectorsCount = 8;
  override rotationDuration = 1000;
  override stopDuration = 5000;
}

export interface ISectorChangedHandler {
  onSectorChanged(sectorIndex: number): void;
}
// Only a machine whose prize wheel does not play the tick of its own scene registers one.
export const ISectorChangedHandler = service<ISectorChangedHandler>('ISectorChangedHandler');

export class WheelRotationConfig<Controller = unknown, Properties = unknown> {
  index = 0;
  sectorsCount = 0;
  startDuration = 0;
  stopDuration = 0;
  rotationDuration = 0;
  startOffset = 0;
  rotationFrequency = 0;
  sectorChanged: ISectorChangedHandler | undefined;
  stateGetter: (() => unknown) | undefined;
  controller: Controller | undefined;
  properties: Properties | undefined;

  /** The copy shares the objects that this one refers to. */
  clone(): this {
    return Object.assign(Object.create(Object.getPrototypeOf(this)), this);
  }
}

export class WheelStopPlan {
  constructor(
    public stopSector: WheelSector,
    public adjustDistanceAngle = 0,
    public duration = 0,
  ) {}
}
export class WheelStopResult {
  constructor(
    public sectorId = 0,
    public finishAngle = 0,
    public normalizeFinishAngle = 0,
    public stopByButton = false,
  ) {}
}
