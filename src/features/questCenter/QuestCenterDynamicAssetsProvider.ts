import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { featureArt, optional, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

/** The pictures of the Quest Center. Where the server has none, the scenes show their own. */
export class QuestCenterDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.QuestCenter },
  {
    readMainPopupAsync: optional(texts('MAIN_POPUP')),
    readThemesAsync: optional(texts('THEMES')),
    readChasePageAsync: optional(texts('Art_ChasePage')),
    readRibbonsAsync: optional(texts('RIBBONS')),
    readTutorialAsync: optional(texts('TUTORIAL')),
  },
) {
  cacheAssetsAsync() {
    return this.readMainPopupAsync();
  }

  async loadLogoAsync(name: 'logoDefault' | 'logoElite' | 'logoVip', holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readMainPopupAsync(token))?.get(name);
    if (url) await this.loadImageAsync(url, holder, token);
  }

  async loadThemeAsync(holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readThemesAsync(token))?.get('theme');
    if (url) await this.loadImageAsync(url, holder, token);
  }

  /** Tells whether there is a ribbon. */
  async loadChaseRibbonAsync(ribbonAssetId: string, holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readRibbonsAsync(token))?.get(ribbonAssetId);
    if (url) await this.loadImageAsync(url, holder, token);
    return !!url;
  }

  /** Tells whether there is a picture. The pages count from 1. */
  async loadTutorialPageAsync(page: number, holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readTutorialAsync(token))?.get(`page${page}`);
    if (url) await this.loadImageAsync(url, holder, token);
    return !!url;
  }

  /** Tells whether there is a character. */
  async loadChaseCharacterAsync(holder: ContainerNode, token: CancellationToken) {
    const url = (await this.readChasePageAsync(token))?.get('CHASE_CHARACTER');
    if (url) await this.loadImageAsync(url, holder, token);
    return !!url;
  }
}
