import type { AudioDevice } from '../audio/AudioDevice';
import type { MediaProviders } from '../content/MediaProviders';
import type { ContentTypeReaderManager } from '../content/readers';
import type { IStreamResolverProvider } from '../content/resolvers/StreamResolver';
import type { IGraphicsDevice } from '../graphics/IGraphicsDevice';
import type { AbstractKeyboard } from '../input/AbstractKeyboard';
import type { SoftInput } from '../input/SoftInput';
import type { TouchPanel } from '../input/TouchPanel';
import type { AssetFileSystem } from './AssetFileSystem';
import type { GameView } from './GameView';
import type { IDownloadTransport } from './IDownloadTransport';
import type { IVibrationDevice } from './IVibrationDevice';
import type { PlatformOptions } from './PlatformOptions';
import type { ThreadEnvironment } from './ThreadEnvironment';

/** All that the engine has of its host: a web page, the phone shell, or a test. */
export interface IPlatform extends IStreamResolverProvider {
  readonly options: PlatformOptions;
  readonly gameView: GameView;
  readonly graphicsDevice: IGraphicsDevice;
  readonly audioDevice: AudioDevice;
  readonly touchPanel: TouchPanel;
  readonly keyboard: AbstractKeyboard;
  readonly softInput: SoftInput;
  readonly vibrationDevice: IVibrationDevice;
  readonly gameThreadEnvironment: ThreadEnvironment;
  readonly fileSystem: AssetFileSystem;
  readonly transport: IDownloadTransport;
  readonly mediaProviders: MediaProviders;
  readonly typeReaderManager: ContentTypeReaderManager;
  dispose(): void;
}
