import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { HOUR } from '#core/dates';
import { CashbackType } from '#framework/enums/CashbackType';
import { FeatureType } from '#framework/enums/FeatureType';
import { PromotionType, PromotionTypeTools } from '#framework/enums/PromotionType';
import { IPromotionManager } from '#framework/services/promotions/PromotionManager';
import { routes } from '#standin/answers';
import { featureClient, featureServer } from '#test/features/featureClient';
import { BottomPanelModule } from '../../bottomPanel/BottomPanelModule';
import { InboxIconUiControl } from '../../bottomPanel/panel/panelControls';
import { CashbackModule } from '../../cashback/CashbackModule';
import { InboxBonusReceivedEvent } from '../../common/bottomPanel/userCenter';
import { CashbackStatusChangedEvent } from '../../common/cashback/CashbackApi';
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

test('the offer of a cashback that has ended no longer counts when its bonus arrives', async () => {
  const server = featureServer();
  server.enabledFeatures.add(FeatureType.Cashback);
  const modules = [new BottomPanelModule(), new InboxServersModule(), new InboxModule(), new CashbackModule()];
  const { scope, player, see, wait } = await featureClient('Inbox', { server, modules });
  const { countText } = (await see(InboxIconUiControl)).nodes;
  const counts: string[] = [];
  for (const isActive of [true, false]) {
    player.push(CashbackStatusChangedEvent.KEY, { type: CashbackType.LoseSpins, isActive });
    await wait(100);
    scope.resolve(IEventAggregator).sendMessage(new InboxBonusReceivedEvent());
    await wait(100);
    counts.push(countText.text);
  }
  expect(counts).toEqual(['6', '5']);
});
