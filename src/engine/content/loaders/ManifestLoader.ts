import { messageOf } from '#core/errors';
import type { IDownloadTransport } from '../../platform/IDownloadTransport';
import { AssetInfoFactory, AssetManifest } from '../assets/AssetManifest';
import { StreamResolver } from '../resolvers/StreamResolver';
import { HttpLoader } from './HttpLoader';

export class ManifestLoader extends HttpLoader<'text', AssetManifest> {
  constructor(
    private readonly folderAddress: string,
    transport: IDownloadTransport,
  ) {
    super(StreamResolver.pathJoin(folderAddress, AssetManifest.fileName), transport, 'text');
  }

  /** The address without its host and outer slash: "assets/640/Popups". */
  private get folderPath() {
    return this.folderAddress.replace(/^(\w+:)?\/\/[^/]*/, '').replace(/^\//, '');
  }

  protected onDownloaded(text: string) {
    try {
      this.completeWith(AssetInfoFactory.parseManifest(text, 'manifest', this.folderPath));
    } catch (error) {
      this.performFail(messageOf(error), false);
    }
  }
}
