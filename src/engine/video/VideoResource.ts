import { VideoAssetInfo } from '../content/assets/AssetInfo';
import { DisposableResource } from '../resources/DisposableResource';

/** A clip that a decoder can be made for. By itself it has no frames. */
export class VideoResource extends DisposableResource {
  constructor(readonly assetInfo = new VideoAssetInfo()) {
    super();
  }
}
