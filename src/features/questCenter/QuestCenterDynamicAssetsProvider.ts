import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { featureArt, optional, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

/** The pictures of the Quest Center. Where the server has none, the scenes show their own. */
export class QuestCenterDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.QuestCenter },
  { readMainPopupAsync: optional(texts('MAIN_POPUP')), readChasePageAsync: optional(texts('Art_ChasePage')) },
) {
  cacheAssetsAsync() {
    return this.readMainPopupAsync();
  }
  async loadLogoAsync(name: 'logoDefault' | 'logoElite' | 'logoVip', holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readMainPopupAsync(token))?.get(name);
    if (url) await this.loadImageAsync(url, holder, token);
  }
  async loadMissionIconAsync(assetName: string, holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readChasePageAsync(token))?.get(assetName);
    if (url) await this.loadImageAsync(url, holder, token);
  }
}
