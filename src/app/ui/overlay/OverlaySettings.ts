/** What the player sees of an overlay. Each kind takes all touches. */
export class OverlaySettings {
  static readonly DEFAULT = new OverlaySettings(0.8, true);
  static readonly SPINNER_OVERLAY = new OverlaySettings(0, true);
  static readonly INVISIBLE_OVERLAY = new OverlaySettings(0, false);

  constructor(
    /** How dark the screen gets, from 0 to 1. */
    readonly fade: number,
    readonly showsSpinner: boolean,
  ) {}
}
