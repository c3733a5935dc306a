import type { Signal } from '#core/signals/Signal';
import type { IGraphicsView } from '../IGraphicsView';
import { HtmlTexture2D } from '../textures/HtmlTexture2D';
import type { Texture } from '../textures/Texture';
import { Texture2D } from '../textures/Texture2D';
import { GlGraphicsDevice, type TextureClass } from './GlGraphicsDevice';
import { HtmlDeviceContext } from './HtmlDeviceContext';
import { HtmlGraphicsCapabilities } from './HtmlGraphicsCapabilities';

export interface ICapabilityProbe {
  readonly inited: boolean;
  readonly ready: Signal;
}

/** The device of a page. It is ready only when the page's probes are, since they decide which files are loaded. */
export class HtmlGraphicsDevice extends GlGraphicsDevice {
  private deviceReadyEmitted = false;

  constructor(
    gameView: IGraphicsView,
    private readonly mediaCapabilities: ICapabilityProbe,
    private readonly graphicsCapabilities: ICapabilityProbe &
      Pick<HtmlGraphicsCapabilities, 'check'> = HtmlGraphicsCapabilities.instance,
  ) {
    super(gameView);
  }

  override onAdapterLost() {
    super.onAdapterLost();
    this.deviceReadyEmitted = false;
  }

  override emitDeviceReady() {
    if (this.deviceReadyEmitted || !this.hasContext) return;
    this.graphicsCapabilities.check(this.context.gl);
    const running = [this.mediaCapabilities, this.graphicsCapabilities].filter((probe) => !probe.inited);
    for (const probe of running) probe.ready.addOnce(this.emitDeviceReady, this);
    if (running.length) return;
    this.deviceReadyEmitted = true;
    super.emitDeviceReady();
  }

  protected override createDeviceContext() {
    return new HtmlDeviceContext(this.gameView, this);
  }

  protected override instantiateTexture<T extends Texture>(type: TextureClass<T>): T {
    const isPlain = (type as TextureClass<Texture>) === Texture2D;
    return (isPlain ? new HtmlTexture2D(this) : new type(this)) as T;
  }
}
