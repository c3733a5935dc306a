import { service } from '#core/di/service';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** The names in the store's art package. "{0}" stands for the name of an upgrade tier. */
export enum NewStoreAssetsName {
  NewStoreArt = 'Art_NewStore',
  NewStoreArtGroup = 'store',
  NewStoreCommonArtGroup = 'common',
  Corners = 'corners',
  UpgradeArt = 'upgrade{0}',
  Banner = 'banner',
  UpgradeBanner = 'banner{0}',
  UpperDecor = 'upperDecor',
  LowerDecor = 'lowerDecor',
  Close = 'close',
  SecurePayment = 'securePayment',
  StoreItemUpper = 'storeItemUpper',
  StoreItemLower = 'storeItemLower',
  CloseBtnUp = 'closeBtnUp',
  MoreBtnUp = 'moreBtnUp',
  MoreBenefits = 'moreBenefits',
  TopStick = 'topStick',
  MoreBtnUpElit = 'moreBtnUp{0}',
  UpgradeTopStick = 'topStick{0}',
  UpgradeStoreItemLower = 'storeItemLower{0}',
  Corner = 'corner_{0}',
  StampTooltip = 'stampTooltip',
  StampTooltipSecond = 'stampTooltipSecond',
  PriorityConfigAssetName = 'NewStorePriority',
}

export interface INewStoreDynamicResourceProvider {
  /** Resolves to a new node, or to `undefined` when the art, the group or the image is missing. */
  getImageAsync(art: string, group: string, image: string): Promise<AbstractNode | undefined>;
}
export const INewStoreDynamicResourceProvider = service<INewStoreDynamicResourceProvider>(
  'INewStoreDynamicResourceProvider',
);
