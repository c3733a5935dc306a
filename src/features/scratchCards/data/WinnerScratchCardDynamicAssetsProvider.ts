import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { featureArt, items } from '#framework/assets/FeatureArt';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import type { IWinnerScratchCardDynamicAssetsProvider } from '../../common/benefits/benefitSources';

class WinnerScratchCardArt {
  title = '';
  description = '';
  icon = '';
  smallIcon = '';
  background = '';
}

/** The art of cards that are won or bought outside the album. */
export class WinnerScratchCardDynamicAssetsProvider
  extends featureArt(
    { key: DynamicAssetKey.ScratchCards },
    { getCardArtAsync: items((assetKey: string) => `Art_${assetKey}`, WinnerScratchCardArt) },
  )
  implements IWinnerScratchCardDynamicAssetsProvider
{
  async getCardIconTitleAsync(assetKey: string) {
    return (await this.getCardArtAsync(assetKey)).title;
  }

  async getCardIconDescriptionAsync(assetKey: string) {
    return (await this.getCardArtAsync(assetKey)).description;
  }

  async loadCardIconAsync(assetKey: string, size: BenefitIconSize, holder: ContainerNode) {
    const { icon, smallIcon } = await this.getCardArtAsync(assetKey);
    await this.loadImageAsync(size === BenefitIconSize.Small ? smallIcon : icon, holder);
  }

  async loadCardBackgroundAsync(assetKey: string, holder: ContainerNode, token?: CancellationToken) {
    await this.loadImageAsync((await this.getCardArtAsync(assetKey, token)).background, holder, token);
  }
}
