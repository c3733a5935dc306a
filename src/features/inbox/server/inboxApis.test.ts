import { expect } from 'vitest';
import { CouponType } from '#framework/api/coupons/couponRecords';
import { client, testClients } from '#test/clientRows';
import { promocode } from '../../common/payments/pages/PaymentPageApi.standin';
import { CouponsApi, GiftsApi, PromocodesApi } from './inboxApis';
import { InboxServersModule } from './InboxServersModule';

testClients(
  [
    client(GiftsApi, {
      getFriendsAsync: [[], expect.arrayContaining([expect.objectContaining({ id: '1', hasReceivedGift: false })])],
      sendGiftAsync: [[CouponType.Coins, ['1']], undefined],
      getTimeToNextGiftsSendingAsync: [[], { ms: expect.any(Number) }],
    }),
    client(CouponsApi, {
      getCouponsAsync: [[], [{ token: 'gift-0', quantity: 2500 }, { senderId: 2 }, { isGiftBackAllowed: true }]],
      getMultipliersAsync: [[], []],
      collectAsync: [['lucky', 'guid'], { amount: 25_000 }],
    }),
    client(
      PromocodesApi,
      { getPromocodesAsync: [[], [{ enable: true, promocodeId: 1, multiplier: 0.2 }]] },
      (player) => (player.state(promocode).percent = 20),
    ),
  ],
  new InboxServersModule(),
);
