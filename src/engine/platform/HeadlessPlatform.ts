import { type AssetInfo, AssetType } from '../content/assets/AssetInfo';
import { BytesStreamResolver, DataStreamResolver } from '../content/resolvers/DataStreamResolver';
import type { StreamResolver } from '../content/resolvers/StreamResolver';
import { GlGraphicsDevice } from '../graphics/webgl/GlGraphicsDevice';
import { AbstractKeyboard } from '../input/AbstractKeyboard';
import { SoftInput } from '../input/SoftInput';
import { TouchPanel } from '../input/TouchPanel';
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
  readonly graphicsDevice = new GlGraphicsDevice();
  readonly touchPanel = new TouchPanel();
  readonly keyboard = new HeadlessKeyboard();
  readonly softInput = new SoftInput();
  readonly vibrationDevice = { vibrate() {} };
  readonly transport: IDownloadTransport;

  constructor(server: AssetServer = () => undefined) {
    super();
    this.transport = new FunctionTransport(server);
  }
  createStreamResolver(asset: AssetInfo): StreamResolver {
    if (asset.type === AssetType.Text) return new DataStreamResolver(asset, this.transport);
    return new BytesStreamResolver(asset, asset.url ?? asset.urls?.values().next().value, this.transport);
  }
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
