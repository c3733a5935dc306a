import { AudioDevice } from '../audio/AudioDevice';
import { type AssetInfo, AssetType } from '../content/assets/AssetInfo';
import { ContentException } from '../content/ContentException';
import { BytesStreamResolver, DataStreamResolver } from '../content/resolvers/DataStreamResolver';
import type { StreamResolver } from '../content/resolvers/StreamResolver';
import { MemoryStream, type Stream } from '../content/streams';
import { SurfaceFormat } from '../graphics/enums';
import { decodeContainer } from '../graphics/images/containers/decodeContainer';
import { IImageProvider } from '../graphics/images/IImageProvider';
import { Image } from '../graphics/images/Image';
import { MipmapArray } from '../graphics/textures/MipmapArray';
import { GlGraphicsDevice } from '../graphics/webgl/GlGraphicsDevice';
import { AbstractKeyboard } from '../input/AbstractKeyboard';
import { SoftInput } from '../input/SoftInput';
import { TouchPanel } from '../input/TouchPanel';
import { HeadlessVideoPlayer } from '../video/HeadlessVideoPlayer';
import { IVideoPlayerProvider } from '../video/IVideoPlayerProvider';
import { AbstractPlatform } from './AbstractPlatform';
import { GameView } from './GameView';
import type { DownloadData, IDownloadTransport } from './IDownloadTransport';
import { PlatformOptions } from './PlatformOptions';

/** Answers the requests for files; nothing means 404. */
export type AssetServer = (request: Request) => Response | undefined | Promise<Response | undefined>;

/**
 * A host without a screen. Its input is played by hand (`touchPanel.doDown`, `keyboard.doKeyDown`,
 * `softInput.insertText`), and its files come from a function.
 */
export class HeadlessPlatform extends AbstractPlatform {
  readonly options = new PlatformOptions();
  readonly gameView = new GameView();
  readonly graphicsDevice = new GlGraphicsDevice(this.gameView);
  readonly audioDevice = new AudioDevice();
  readonly touchPanel = new TouchPanel();
  readonly keyboard = new HeadlessKeyboard();
  readonly softInput = new SoftInput();
  readonly vibrationDevice = { vibrate() {} };
  readonly transport: IDownloadTransport;

  constructor(server: AssetServer = () => undefined) {
    super();
    this.transport = new FunctionTransport(server);
    this.mediaProviders.addProvider(IImageProvider, {
      decodeEx: (stream) => (stream instanceof MemoryStream && decodeContainer(stream)) || measurePng(stream),
    });
    this.mediaProviders.addProvider(IVideoPlayerProvider, { createPlayerAsync: async () => new HeadlessVideoPlayer() });
  }

  createStreamResolver(asset: AssetInfo): StreamResolver {
    if (asset.type === AssetType.Text) return new DataStreamResolver(asset, this.transport);
    return new BytesStreamResolver(asset, asset.url ?? asset.urls?.values().next().value, this.transport);
  }
}

/** Without a screen, only the size of a picture matters. */
function measurePng(stream: Stream): Image {
  const bytes = stream instanceof MemoryStream ? stream.bytes : new Uint8Array();
  const header = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  if (bytes.length < 24 || header.getUint32(0) !== 0x89504e47) throw new ContentException('The file is no PNG');
  const levels = MipmapArray.make(SurfaceFormat.Rgba8888, header.getUint32(16), header.getUint32(20));
  return new Image(SurfaceFormat.Rgba8888, levels, true);
}

class HeadlessKeyboard extends AbstractKeyboard {
  readonly hardwareKeyboardPresent = true;
}

class FunctionTransport implements IDownloadTransport {
  constructor(private readonly server: AssetServer) {}

  async downloadAsync<K extends keyof DownloadData>(url: string, responseType: K) {
    const response = await this.server(new Request(new URL(url, 'http://headless.test')));
    const data = await (responseType === 'text' ? response?.text() : response?.arrayBuffer());
    return { status: response?.status ?? 404, data: data as DownloadData[K] | undefined };
  }
}
