import { treats } from '#framework/api/rewards/BundlesApi.standin';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { answers } from '#standin/answers';
import { onPurchase, playable } from '#standin/features';
import { playerState } from '#standin/Player';
import { ErrorCodes, refuse } from '#standin/Refusal';
import { pageIdOf, paymentPage } from '../common/payments/pages/PaymentPageApi.standin';
import { QpxaApi } from './QpxaApi';

const name = 'Lucky scratch';
const multipliers = [1, 1, 1, 2, 2, 3, 3, 5, 10];
const coinPage = pageIdOf({ page: PaymentPageType.Coins });
const ownPage = pageIdOf({ sells: PaymentType.RorurOrizedo });

/** The coins that the player has bought last, until they are multiplied or the player has turned the game down. */
const luckyScratch = playerState('luckyScratch', () => ({ coins: 0, isPaid: false }));

export default [
  answers(QpxaApi, {
    getMultipliersAsync: (_fields, player) => (player.state(luckyScratch).coins ? multipliers : []),
    isPaidAsync: (_fields, player) => player.state(luckyScratch).isPaid,
    playAsync: (_fields, player) => {
      const state = player.state(luckyScratch);
      if (!state.isPaid) return refuse(ErrorCodes.BAD_REQUEST, 'the scratch is not paid');
      const multiplier =
        player.takeNextOutcome<number>('luckyScratch') ?? multipliers[player.random.next(multipliers.length)]!;
      const { coins } = state;
      Object.assign(state, { coins: 0, isPaid: false });
      player.addCoins(coins * multiplier);
      return { multiplier, coins, won: coins * multiplier };
    },
    cancelPurchaseAsync: (_fields, player) => {
      const state = player.state(luckyScratch);
      if (!state.isPaid) state.coins = 0;
      return !state.isPaid;
    },
  }),
  paymentPage({ sells: PaymentType.RorurOrizedo }, [[0.99, treats(10)]]),
  onPurchase((player, units, pageId) => {
    const state = player.state(luckyScratch);
    if (pageId === ownPage) state.isPaid = true;
    if (pageId === coinPage && !state.isPaid) {
      state.coins = units.find(({ skuId }) => skuId === SkuId.Coins)?.skuData.amount ?? 0;
    }
  }),
  playable({
    name,
    where: '"Buy coins" in the top panel, which then opens the classic page: it comes with the first package.',
    way: [
      'TopPanel.buyCoinsBtn',
      { press: 'BuyLine.buyBtn', index: 0 },
      'PurchaseSuccessfulPopup.collectBtn',
      'StampCardScreen.collectBtn',
      'RorurOrizedoPopup.buyBtn',
      'RorurOrizedoPopup.itemBtns[4]',
      'RorurOrizedoPopup.collectBtn',
    ],
    switches: [],
    isOff: true,
    rivals: 'coin page',
  }),
];
