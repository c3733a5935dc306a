import { Signal } from '#core/signals/Signal';
import { DisplayMode, ScreenOrientation } from '../graphics/DisplayMode';
import type { IGraphicsView, RenderTargetView } from '../graphics/IGraphicsView';
import type { PointerType } from '../nodes/nodeEnums';
import { Disposable } from '../resources/Disposable';

/** The surface on which the game is shown, and the source of its frames. By itself it shows nothing. */
export class GameView extends Disposable implements IGraphicsView {
  readonly contextReady = new Signal();
  readonly contextLost = new Signal();
  readonly displayModeChange = new Signal<[mode: DisplayMode]>();
  readonly beginFrame = new Signal();
  readonly renderFrame = new Signal();
  readonly swappingBuffers = new Signal();
  readonly paused = new Signal();
  readonly resumed = new Signal();
  readonly exited = new Signal();
  /** It is measured in pixels of the canvas. */
  currentDisplayMode = new DisplayMode(1136, 640, ScreenOrientation.LandscapeLeft);
  readonly context: WebGLRenderingContext | undefined = undefined;
  protected running = false;

  get targetView(): RenderTargetView {
    return this.currentDisplayMode;
  }

  run() {
    this.running = true;
  }

  setSize(width: number, height: number) {
    if (width === this.currentDisplayMode.width && height === this.currentDisplayMode.height) return;
    const orientation = width >= height ? ScreenOrientation.LandscapeLeft : ScreenOrientation.PortraitUp;
    this.currentDisplayMode = new DisplayMode(width, height, orientation);
    this.displayModeChange.emit(this.currentDisplayMode);
  }

  setPointerType(_type: PointerType) {}

  protected playFrame() {
    this.beginFrame.emit();
    this.renderFrame.emit();
    this.swappingBuffers.emit();
  }

  protected override onDisposing() {
    this.contextLost.emit();
    this.running = false;
    const frameSignals = [this.beginFrame, this.renderFrame, this.swappingBuffers];
    const lifeSignals = [this.contextReady, this.contextLost, this.paused, this.resumed, this.exited];
    for (const signal of [...frameSignals, ...lifeSignals, this.displayModeChange]) signal.clear();
  }
}
