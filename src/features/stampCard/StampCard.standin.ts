import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { coins, grantUnit } from '#framework/api/rewards/BundlesApi.standin';
import { STAMPS, stampsOf, USUAL_STAMP } from '#framework/api/stampCard/StampCardApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { SkuId } from '#framework/enums/SkuId';
import { onPurchase, playable } from '#standin/features';
import { pageIdOf } from '../common/payments/pages/PaymentPageApi.standin';

/** A stamp is worth this share of the coins that were bought. */
const SHARE = 0.25;
const coinPages = [PaymentPageType.NewStorePaymentPage, PaymentPageType.Coins].map((page) => pageIdOf({ page }));

export default [
  onPurchase((player, units, pageId = 0) => {
    if (!coinPages.includes(pageId)) return;
    const stamps = stampsOf(player);
    // A full card stays to be seen until the next purchase.
    if (stamps.length >= STAMPS) stamps.length = 0;
    stamps.push(SHARE * (units.find(({ skuId }) => skuId === SkuId.Coins)?.skuData.amount ?? 0));
    if (stamps.length === STAMPS) grantUnit(player, coins(stamps.reduce((sum, one) => sum + one)));
  }),
  assetPack('2', { stampCardVideoMpeg: ['Text', '/assets/StampCard/stamp-card.mp4'] }),
  playable({
    name: 'Stamp card',
    where: '"Stamps" in the coin store. Each purchase of coins earns a stamp, and the fifth pays them all.',
    way: ['TopPanel.buyCoinsBtn', 'NewStoreStampIndicator.stampBtn', { see: 'NewStoreStampTooltip' }],
    switches: [FeatureType.StampCardIndividualAmounts],
    show: (player) => void stampsOf(player).splice(0, STAMPS, ...Array<number>(STAMPS - 1).fill(USUAL_STAMP)),
  }),
];
