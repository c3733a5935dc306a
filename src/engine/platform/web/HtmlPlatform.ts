import { IAudioDecoderProvider } from '../../audio/IAudioDecoderProvider';
import { HtmlAudioDecoder, WebAudioDecoder } from '../../audio/web/audioDecoders';
import { HtmlAudioDevice } from '../../audio/web/HtmlAudioDevice';
import { type AssetInfo, AssetType, type VideoAssetInfo } from '../../content/assets/AssetInfo';
import { DataStreamResolver } from '../../content/resolvers/DataStreamResolver';
import type { StreamResolver } from '../../content/resolvers/StreamResolver';
import { HtmlImageProvider } from '../../graphics/images/HtmlImageProvider';
import { IImageProvider } from '../../graphics/images/IImageProvider';
import { HtmlGraphicsDevice } from '../../graphics/webgl/HtmlGraphicsDevice';
import type { SoftInput } from '../../input/SoftInput';
import { IVideoDecoderProvider } from '../../video/IVideoDecoderProvider';
import { IVideoPlayerProvider } from '../../video/IVideoPlayerProvider';
import { AbstractPlatform } from '../AbstractPlatform';
import { isNative } from '../hostSettings';
import type { IVibrationDevice } from '../IVibrationDevice';
import { NativeKeyboard } from '../native/NativeKeyboard';
import { contextUsedEvent, nativeShell } from '../native/nativeShell';
import { NativeSoftInput } from '../native/NativeSoftInput';
import { NativeStreamResolver } from '../native/NativeStreamResolver';
import { FontStreamResolver } from './FontStreamResolver';
import { HtmlGameView } from './HtmlGameView';
import { HtmlKeyboard, HtmlMobileKeyboard } from './HtmlKeyboard';
import { HtmlMediaCapabilities } from './HtmlMediaCapabilities';
import { HtmlMobileGameView } from './HtmlMobileGameView';
import { HtmlPlatformOptions } from './HtmlPlatformOptions';
import { HtmlSoftInput } from './HtmlSoftInput';
import { HtmlMobileTouchPanel, HtmlTouchPanel } from './HtmlTouchPanel';
import { HtmlVideoSupport } from './HtmlVideoSupport';
import { MediaUtils } from './MediaUtils';
import { RequestAnimationFrame } from './RequestAnimationFrame';
import { XhrTransport } from './XhrTransport';

const vibrationMilliseconds = 50;

/** The web page, on a desktop or a phone, and the phone shell, which dresses up as one. */
export class HtmlPlatform extends AbstractPlatform {
  readonly gameView: HtmlGameView;
  readonly graphicsDevice: HtmlGraphicsDevice;
  readonly touchPanel: HtmlTouchPanel;
  readonly keyboard: HtmlKeyboard;
  readonly softInput: SoftInput;
  readonly audioDevice = new HtmlAudioDevice();
  readonly transport = new XhrTransport();
  readonly vibrationDevice: IVibrationDevice = {
    vibrate: (type) => (isNative() ? nativeShell().vibrate(type) : navigator.vibrate?.(vibrationMilliseconds)),
  };
  private readonly video: HtmlVideoSupport;

  constructor(
    readonly options = new HtmlPlatformOptions(),
    canvas = document.getElementById('gameview') as HTMLCanvasElement,
  ) {
    super();
    RequestAnimationFrame.initialize();
    const mobileView = options.mobileMode && new HtmlMobileGameView(canvas, options.affectMobileCanvasRotation);
    this.gameView = mobileView || new HtmlGameView(canvas);
    this.graphicsDevice = new HtmlGraphicsDevice(this.gameView, HtmlMediaCapabilities.instance);
    if (isNative()) canvas.addEventListener(contextUsedEvent, () => this.forgetContextStates());
    this.touchPanel = mobileView ? new HtmlMobileTouchPanel(mobileView) : new HtmlTouchPanel(canvas);
    this.keyboard = isNative() ? new NativeKeyboard() : mobileView ? new HtmlMobileKeyboard() : new HtmlKeyboard();
    this.softInput = isNative()
      ? new NativeSoftInput(this.keyboard, this.touchPanel)
      : new HtmlSoftInput(this.gameView);
    this.mediaProviders.addProvider(IImageProvider, new HtmlImageProvider());
    const Decoder = this.audioDevice.hasWebAudio ? WebAudioDecoder : HtmlAudioDecoder;
    this.mediaProviders.addProvider(IAudioDecoderProvider, { createDecoder: (stream) => new Decoder(stream) });
    this.video = new HtmlVideoSupport(this.graphicsDevice, options);
    this.mediaProviders.addProvider(IVideoDecoderProvider, this.video);
    // The phone shell has none: features then play their clips in a `StreamingVideoNode`.
    if (!isNative()) this.mediaProviders.addProvider(IVideoPlayerProvider, this.video);
  }

  createStreamResolver(asset: AssetInfo): StreamResolver | undefined {
    const { transport } = this;
    switch (asset.type) {
      case AssetType.Bytes:
      case AssetType.Text:
      case AssetType.Pvr:
        return new DataStreamResolver(asset, transport);
      case AssetType.Image:
        return isNative() ? new NativeStreamResolver(asset) : MediaUtils.createImageStreamResolver(asset, transport);
      case AssetType.Font:
        return isNative() ? new NativeStreamResolver(asset) : new FontStreamResolver(asset, transport);
      case AssetType.Sound:
      case AssetType.Music:
        if (isNative()) return new NativeStreamResolver(asset);
        return MediaUtils.createAudioStreamResolver(asset, transport, this.audioDevice.context, this.options);
      case AssetType.Video:
        if (isNative()) return new NativeStreamResolver(asset);
        return MediaUtils.createVideoStreamResolver(asset as VideoAssetInfo, transport, this.video);
      default:
        return undefined;
    }
  }

  private forgetContextStates() {
    if (this.graphicsDevice.hasContext) this.graphicsDevice.immediateContext.reset();
  }
}
