import { expect, test } from 'vitest';
import { PromotionsGroupState } from '#app/topPanel/promotions/PromotionsGroupState';
import { XpBarUiControl } from '#app/topPanel/xpBar/XpBarUiControl';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SECOND } from '#core/dates';
import { headlessClient } from '#test/headlessClient';
import { FeatureKitModule } from '../../common/FeatureKitModule';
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
  bar.updatePromotions([PromotionsGroupState.LevelUpBoom, PromotionsGroupState.MaxBetRush]);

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
