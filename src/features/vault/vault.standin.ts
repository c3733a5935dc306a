import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { chest } from '#framework/api/rewards/BundlesApi.standin';
import { CAP, vault } from '#framework/api/vault/Vault2Api.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { MessageAction } from '#framework/enums/MessageAction';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { SkuId } from '#framework/enums/SkuId';
import { noteUse, onSpin, playable } from '#standin/features';
import { paymentPage } from '../common/payments/pages/PaymentPageApi.standin';

const shareOfBet = 0.5;

export default [
  assetPack(DynamicAssetKey.Vault2Settings, {
    Config_Vault2: ['Object', { openLevel: 1, tooltipPercents: [50, 75, 100], spinCount: 20, displayResetTimer: 24 }],
  }),
  paymentPage(
    { page: PaymentPageType.Vault2 },
    (player) => {
      // Whoever sees its price has found the vault.
      noteUse(player, 'Coin vault');
      return [
        [
          2.99,
          { skuId: SkuId.Vault2Break, skuData: { amount: 1 } },
          chest(1),
          { skuId: SkuId.GoldenWheelSpin, skuData: {} },
        ],
      ];
    },
    {},
    () => [{ oldCost: 0 }],
  ),
  onSpin((player, { totalBet, isFree }) => {
    const state = player.state(vault);
    if (!isFree) state.balance = Math.min(CAP, state.balance + Math.ceil(totalBet * shareOfBet));
    return { vault2Balance: state.balance };
  }),
  playable({
    name: 'Coin vault',
    level: 4,
    introduction: {
      of: 'bank',
      title: 'Your coin vault is open!',
      text: 'Half of each bet is saved in it, and a purchase unlocks it all. "Vault" stands at the top of the screen.',
      button: 'Open it',
      action: MessageAction.OpenDepositBox,
    },
    where: 'The bank in the top panel. Every spin adds half its bet.',
    way: [
      { spins: 3 },
      'TopPanel.vault2Button',
      { see: 'Vault2InformationScreen' },
      'Vault2InformationScreen.unlockBtn',
      { see: 'Vault2FinishCollectScreen' },
      'Vault2FinishCollectScreen.collectBtn',
    ],
    switches: [FeatureType.Vault2],
    rivals: 'the vault button',
    show: (player) => void Object.assign(player.state(vault), { balance: 0.6 * CAP, superSizedMultiplier: 1.5 }),
  }),
];
