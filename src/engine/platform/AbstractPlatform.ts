import type { AudioDevice } from '../audio/AudioDevice';
import type { AssetInfo } from '../content/assets/AssetInfo';
import { createDefaultReaders } from '../content/defaultReaders';
import { IResourceProvider } from '../content/IResourceProvider';
import { DefaultMediaProviders } from '../content/MediaProviders';
import type { StreamResolver } from '../content/resolvers/StreamResolver';
import { readText } from '../content/streams';
import type { IGraphicsDevice } from '../graphics/IGraphicsDevice';
import type { AbstractKeyboard } from '../input/AbstractKeyboard';
import type { SoftInput } from '../input/SoftInput';
import type { TouchPanel } from '../input/TouchPanel';
import { Disposable } from '../resources/Disposable';
import { CanvasFontProvider } from '../text/CanvasFontProvider';
import { IFontProvider } from '../text/IFontProvider';
import { IVideoPlayerDataSourceProvider } from '../video/IVideoPlayerDataSourceProvider';
import { VideoPlayerDataSourceProvider } from '../video/VideoPlayerDataSourceProvider';
import { AssetFileSystem } from './AssetFileSystem';
import type { GameView } from './GameView';
import type { IDownloadTransport } from './IDownloadTransport';
import type { IPlatform } from './IPlatform';
import type { IVibrationDevice } from './IVibrationDevice';
import type { PlatformOptions } from './PlatformOptions';
import { ThreadEnvironment } from './ThreadEnvironment';

/** What is the same on every host. */
export abstract class AbstractPlatform extends Disposable implements IPlatform {
  readonly gameThreadEnvironment = new ThreadEnvironment();
  readonly fileSystem = new AssetFileSystem();
  readonly mediaProviders = new DefaultMediaProviders();
  readonly typeReaderManager = createDefaultReaders();
  abstract readonly options: PlatformOptions;
  abstract readonly gameView: GameView;
  abstract readonly graphicsDevice: IGraphicsDevice;
  abstract readonly audioDevice: AudioDevice;
  abstract readonly touchPanel: TouchPanel;
  abstract readonly keyboard: AbstractKeyboard;
  abstract readonly softInput: SoftInput;
  abstract readonly vibrationDevice: IVibrationDevice;
  abstract readonly transport: IDownloadTransport;

  constructor() {
    super();
    this.mediaProviders.addProvider(IResourceProvider, { readText });
    this.mediaProviders.addProvider(IFontProvider, new CanvasFontProvider());
    this.mediaProviders.addProvider(IVideoPlayerDataSourceProvider, new VideoPlayerDataSourceProvider());
  }

  abstract createStreamResolver(asset: AssetInfo): StreamResolver | undefined;

  protected override onDisposing() {
    for (const part of [this.softInput, this.keyboard, this.touchPanel, this.gameView, this.fileSystem]) part.dispose();
    this.audioDevice.dispose();
    this.graphicsDevice.dispose();
  }
}
