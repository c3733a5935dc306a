import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { inject } from '#core/di/inject';
import { isWebAddress, withSlash } from '#net/http/urls';
import { IUriResolver } from '../../api/pipeline/IUriResolver';
import { IDeviceScreen } from '../../services/device/DeviceScreen';

/** The addresses of the pictures that one feature downloads. Each feature gets one of its own. */
export class ImagePathProvider {
  /** The pictures lie in a folder for each height of the art. */
  needAddResolution = false;
  private readonly config = inject(IDynamicConfig);
  private readonly uriResolver = inject(IUriResolver);
  private readonly deviceScreen = inject(IDeviceScreen);
  private folder = '';

  /** The configuration has under the key a whole address, or a folder among the remote assets. */
  initialize(baseKey: string) {
    this.folder = this.config.tryGetString(baseKey) ?? '';
  }

  getFullImagePath(path: string): string {
    if (isWebAddress(path)) return path;
    const base = withSlash(
      isWebAddress(this.folder) ? this.folder : this.uriResolver.getRemoteAssetsBaseAddress() + this.folder,
    );
    const resolution = this.needAddResolution ? `${this.deviceScreen.resourcesSize.height}/` : '';
    return base + resolution + path.replace(/^\//, '');
  }
}
export { ImagePathProvider as IImagePathProvider };
