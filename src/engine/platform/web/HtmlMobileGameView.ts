import { ScreenOrientation } from '../../graphics/DisplayMode';
import { isNative } from '../hostSettings';
import { HtmlGameView } from './HtmlGameView';
import { OrientationUtils } from './OrientationUtils';

/** On a phone the game pauses with the page, and lies across the screen however the phone is held. */
export class HtmlMobileGameView extends HtmlGameView {
  /** It is measured in degrees, clockwise. */
  canvasAngle = 0;
  private wantedOrientation = ScreenOrientation.Unsupported;
  private orientationWasChangedWhenHidden = false;

  constructor(
    canvas: HTMLCanvasElement,
    private readonly affectCanvasRotation: boolean,
  ) {
    super(canvas);
    this.listeners.add(document, 'visibilitychange', () => this.onPageVisibilityChanged());
    this.listeners.add(window, 'orientationchange', () => this.fitToWindow());
    this.fitToWindow();
  }

  /** Landscape, unless only upright orientations are named. */
  set supportedOrientation(orientation: ScreenOrientation) {
    this.wantedOrientation = orientation;
    this.fitToWindow();
  }

  protected override fitToWindow() {
    if (isNative() || !this.affectCanvasRotation) return super.fitToWindow();
    // A hidden page reports sizes that are not true.
    this.orientationWasChangedWhenHidden = document.hidden;
    if (document.hidden) return;
    const { innerWidth: width, innerHeight: height } = window;
    const wantsUpright = this.wantedOrientation !== 0 && this.wantedOrientation <= ScreenOrientation.PortraitSensor;
    const isTurned = height > width !== wantsUpright;
    const isUpsideDown = OrientationUtils.getBrowserOrientationAngle(true) === 180;
    this.canvasAngle = isTurned ? (isUpsideDown ? 270 : 90) : 0;
    const shift = isUpsideDown ? `translateY(${height}px)` : `translateX(${width}px)`;
    const transform = isTurned ? `${shift} rotate(${this.canvasAngle}deg)` : '';
    Object.assign(this.canvas.style, { position: 'fixed', left: '0', top: '0', transformOrigin: '0 0', transform });
    if (isTurned) this.resizeCanvas(height, width);
    else this.resizeCanvas(width, height);
  }

  private onPageVisibilityChanged() {
    if (document.hidden) return this.paused.emit();
    if (this.orientationWasChangedWhenHidden) this.fitToWindow();
    this.resumed.emit();
  }
}
