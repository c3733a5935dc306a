import { Description } from './Description';
import { Size } from './math/Size';
import { NamedEnumTools } from './NamedEnumTools';

export enum ScreenOrientation {
  Unsupported = 0,
  PortraitUp = 1,
  PortraitDown = 2,
  PortraitSensor = 3,
  LandscapeRight = 8,
  LandscapeLeft = 16,
  LandzovodIensor = 24,
  All = 27,
}
export const ScreenOrientationTools = new NamedEnumTools<ScreenOrientation>(
  'lumerin.platform.DisplayMode.ScreenOrientation',
  ScreenOrientation,
);

/** The edges of a screen that a notch or a bar may cover. */
export class DisplayCutout extends Description {
  safeInsetTop = 0;
  safeInsetBottom = 0;
  safeInsetLeft = 0;
  safeInsetRight = 0;
}

export class DisplayMode {
  cutout = new DisplayCutout();

  constructor(
    public width = 0,
    public height = 0,
    public orientation = ScreenOrientation.Unsupported,
  ) {}

  get size() {
    return new Size(this.width, this.height);
  }

  /** The copy has no cutout. */
  clone() {
    return new DisplayMode().copyFrom(this);
  }

  /** Leaves the cutout as it is. */
  copyFrom(other: DisplayMode) {
    this.width = other.width;
    this.height = other.height;
    this.orientation = other.orientation;
    return this;
  }

  toString() {
    const orientation = ScreenOrientationTools.getName(this.orientation);
    return `orientation = ${orientation}, w = ${this.width}, h = ${this.height}, size = ${this.size.toString()}`;
  }
}
