import { expect, test } from 'vitest';
import { HOUR } from '#core/dates';
import { PromotionType, PromotionTypeTools } from '#framework/enums/PromotionType';
import { IPromotionManager } from '#framework/services/promotions/PromotionManager';
import { routes } from '#standin/answers';
import { featureClient, featureServer } from '#test/features/featureClient';
import { BottomPanelModule } from '../../bottomPanel/BottomPanelModule';
import { InboxIconUiControl } from '../../bottomPanel/panel/panelControls';
import { CouponMultiplierName } from '../CouponMultiplier';
import { InboxModule } from '../InboxModule';
import { InboxServersModule } from '../server/InboxServersModule';

const { TripleCoinBonus, DoubleCoinsBonus } = PromotionType;

test.each([
  [[], undefined, ''],
  [[DoubleCoinsBonus], undefined, 'x2'],
  [[DoubleCoinsBonus], 5, 'x5'],
  [[DoubleCoinsBonus, TripleCoinBonus], 5, 'x3'],
])('with the promotions %j and a coupon of %s the inbox button shows "%s"', async (promotions, value, shown) => {
  const server = featureServer();
  const multipliers = value ? [{ name: CouponMultiplierName.FriendsGift, value, duration: 60 }] : [];
  server.add(routes({ 'GET /api/coupons/multipliers': () => Response.json(multipliers) }));
  const modules = [new BottomPanelModule(), new InboxServersModule(), new InboxModule()];
  const { scope, see, wait, isSeen } = await featureClient('Inbox', { server, modules });
  const indicators = promotions.map((type) => ({ type: PromotionTypeTools.toText(type), data: 0, timeToEnd: HOUR }));
  scope.resolve(IPromotionManager).setPromotions(indicators);
  await wait(31_000);
  const { multiplierText } = (await see(InboxIconUiControl)).nodes;
  expect(isSeen(multiplierText) ? multiplierText.text : '').toBe(shown);
});
