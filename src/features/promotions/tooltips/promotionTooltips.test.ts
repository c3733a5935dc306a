import { expect, test } from 'vitest';
import { PromotionsGroupState } from '#app/topPanel/promotions/PromotionsGroupState';
import { TopPanelUiControl } from '#app/topPanel/TopPanelUiControl';
import { XpBarUiControl } from '#app/topPanel/xpBar/XpBarUiControl';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SECOND } from '#core/dates';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { intoMachine } from '#standin/features';
import { featureClient } from '#test/features/featureClient';
import { headlessClient } from '#test/headlessClient';
import { CoinBoxPromotionUiControl } from '../../common/coinBox/CoinBoxPromotionUiControl';
import { FeatureKitModule } from '../../common/FeatureKitModule';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { LoyaltyModule } from '../../loyalty/LoyaltyModule';
import { Vault2Module } from '../../vault/Vault2Module';
import { writeAsManager } from '../../vipBox/VipBoxApiService.standin';
import { VipBoxModule } from '../../vipBox/VipBoxModule';
import { PromotionTooltipsModule } from './PromotionTooltipsModule';

test('the button of the promotions explains one after the other, each for its full time', async () => {
  const { scope, screen, play, press, wait } = await headlessClient(
    new FeatureKitModule(),
    new PromotionTooltipsModule(),
  );
  const controls = scope.resolve(IUiControlFactory);
  const { value: bar } = await play(
    controls.createAndInitializeAsync(XpBarUiControl, { parent: screen.rootNode }, 'Landscape'),
  );
  const { promotionsIndicatorBtn, promotionsTooltip } = bar.nodes;
  const shown = () =>
    (['Hide', 'LevelUpBoom', 'MaxBetRush'] as const).find((state) => promotionsTooltip.isInState(state));
  bar.updatePromotions([PromotionsGroupState.LevelUpBoom, PromotionsGroupState.MaxBetRush], 5);

  await press(promotionsIndicatorBtn);
  expect(shown()).toBe('LevelUpBoom');
  await wait(3 * SECOND);
  await press(promotionsIndicatorBtn);
  await wait(4 * SECOND);
  expect(shown()).toBe('MaxBetRush');
  await wait(2 * SECOND);
  expect(shown()).toBe('Hide');
  bar.dispose();
});

test('a promotion that nobody asked about is explained once in a session', async () => {
  const modules = [new Vault2Module(), new PromotionTooltipsModule()];
  const { walk, see, wait } = await featureClient('Coin vault', { modules });
  const explanation = async () => {
    const { promotionTooltip, moreCoinsTxt } = (await see(CoinBoxPromotionUiControl)).nodes;
    await wait(3 * SECOND);
    return promotionTooltip.isInState('MoreCoins') && moreCoinsTxt.text;
  };
  expect(await explanation()).toBe('50');
  await walk(intoMachine);
  expect(await explanation()).toBe(false);
});

test('a new promotion is explained when the player has closed a popup that has passed the queue', async () => {
  const modules = [new Vault2Module(), new PromotionTooltipsModule()];
  const { walk, see, wait, until, play, scope } = await featureClient('Coin vault', { modules });
  const { promotionTooltip } = (await see(CoinBoxPromotionUiControl)).nodes;
  const prize = scope.resolve(IRewardsPresenter).showAsync(SkuRewards.ofCoins(1000));
  await wait(3 * SECOND);
  expect(promotionTooltip.isInState('MoreCoins')).toBe(false);
  await walk(['RewardsPopup.collectBtn']);
  await play(prize);
  await until(() => promotionTooltip.isInState('MoreCoins'));
});

test('the lobby tells what status points are worth, and a machine that the manager has written', async () => {
  const modules = [new LoyaltyModule(), new VipBoxModule(), new PromotionTooltipsModule()];
  const { walk, see, wait, until, player } = await featureClient('Loyalty status', { modules });
  const { statusBoostTooltip, status_points_txt: points } = (await see(TopPanelUiControl)).nodes;
  // Under the popup nobody would read it.
  await walk([{ see: 'QlmWelcomePopup' }]);
  await wait(3 * SECOND);
  expect(statusBoostTooltip.isInState('Hide')).toBe(true);
  await walk(['QlmWelcomePopup.laterBtn']);
  await until(() => statusBoostTooltip.isInState('Points'));
  expect(points.text).toContain(' 2 times');
  await walk(intoMachine);
  const { communicationTooltip } = (await see(TopPanelUiControl)).nodes;
  expect(communicationTooltip.isInState('Hide')).toBe(true);
  writeAsManager(player, 'Good luck!');
  await until(() => communicationTooltip.isInState('Show'));
});
