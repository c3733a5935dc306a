import { contextUsedEvent } from '#engine/platform/native/nativeShell';
import type { MouseEventStub } from '../envelope/events';
import type { NativeGameView } from '../envelope/NativeGameView';
import { shell } from '../envelope/shell';
import { PreloaderElement } from './PreloaderElement';
import { PreloaderLoginScreen } from './PreloaderLoginScreen';
import { type PreloaderImage, SpritePainter } from './SpritePainter';

export type PreloaderStage = 'splash' | 'login';

const mouseEvents = ['mousedown', 'mousemove', 'mouseup'];
const pressedScale = 0.95;

/** Shows the splash, and on request the login screen, until the client has a picture of its own. */
export class NativePreloader {
  stage: PreloaderStage = 'splash';
  dead = false;
  private readonly gl: WebGLRenderingContext;
  private readonly painter: SpritePainter;
  /** Pixels for each design unit. */
  private readonly scale: number;
  private readonly splash = new PreloaderElement('splash.webp');
  private readonly login = new PreloaderLoginScreen();

  constructor(
    private readonly view: NativeGameView,
    readonly designWidth: number,
    readonly designHeight: number,
  ) {
    this.gl = view.getContext('webgl');
    this.painter = new SpritePainter(this.gl);
    this.scale = view.height / designHeight;
    for (const element of [this.splash, ...Object.values(this.login.elements)]) {
      this.getImage(element.url).then((image) => (element.image = image), shell.__onError);
    }
    for (const type of mouseEvents) view.addEventListener(type, this.onTouch);
  }

  setStage(stage: PreloaderStage) {
    this.stage = stage;
  }

  hide() {
    this.dead = true;
  }

  async getImage(url: string): Promise<PreloaderImage | undefined> {
    const image = await this.painter.getImage(url);
    this.view.dispatchEventProxy(contextUsedEvent);
    return image;
  }

  drawFrame() {
    this.startFrame();
    if (this.stage === 'login') this.login.draw((element) => this.place(element));
    else this.place(this.splash);
    this.endFrame();
  }

  startFrame() {
    this.painter.begin(this.view.width, this.view.height, this.gl.ONE);
  }

  /** The measures are in design units. */
  drawImage(image: PreloaderImage, x: number, y: number, width: number, height: number) {
    const across = (units: number) => (2 * units * this.scale) / this.view.width - 1;
    const up = (units: number) => (2 * units * this.scale) / this.view.height - 1;
    this.painter.draw(image, across(x), up(y), across(x + width), up(y + height));
  }

  endFrame() {
    this.painter.end();
    this.view.dispatchEventProxy(contextUsedEvent);
  }

  dispose() {
    this.painter.dispose();
    for (const type of mouseEvents) this.view.removeEventListener(type, this.onTouch);
  }

  private place(element: PreloaderElement) {
    const { image, x, y } = element;
    if (!image) return;
    const height = element.height * (element.isPressed ? pressedScale : 1);
    const width = (image.width * height) / image.height;
    const left = this.designWidth / 2 - width / 2 + x;
    this.drawImage(image, left, y, width, height);
    element.area = { left, y, width, height };
  }

  /** Back on the splash, the buttons are gone although they remember their places. */
  private readonly onTouch = ({ type, clientX, clientY }: MouseEventStub) => {
    if (this.stage !== 'login' || this.dead) return;
    this.login.onTouch(clientX / this.scale, (this.view.height - clientY) / this.scale, type === 'mouseup');
  };
}
