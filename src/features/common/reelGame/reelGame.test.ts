import { expect, test } from 'vitest';
import { ILifetimeScopeFactory } from '#app/ui/controllers/ILifetimeScopeFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { asReels } from '#machines/framework/core/answers/iconMatrices';
import { testReelIcons, testReelPage } from '#test/features/reelGame.scene';
import { headlessClient } from '#test/headlessClient';
import { ReelCashIconsController } from './ReelCashIconsController';
import { ReelGame } from './ReelGame';
import { IMinimalSlotParams, ISceneLoaderNameConvention, MinimalSlotParams } from './reelGameParams';
import { ReelGameModule } from './scoped/ReelGameModule';

class SmallParams extends MinimalSlotParams {
  override readonly reelCount = 3;
  override readonly lineCount = 1;
}
class SmallGameModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new ReelGameModule());
    builder.registerType(SmallParams).as(IMinimalSlotParams).singleInstance();
    const names = { mainSceneName: testReelPage.path, iconsSceneName: testReelIcons.path };
    builder.registerInstance(names).as(ISceneLoaderNameConvention);
  }
}
class Page extends ui(SceneUiControlBase, testReelPage) {}

test('reels without a machine turn idly, spin, and stop on the icons of an answer', async () => {
  const { scope: root, screen, create, play, wait } = await headlessClient();
  const scope = root.resolve(ILifetimeScopeFactory).getCustomLifeTimeScope(SmallGameModule, root);
  const page = await create(Page, { parent: screen.nodes.place });
  const game = scope.resolve(ReelGame);
  await play(
    game.loadAsync(
      page.rootNode,
      asReels([[1], [2], [1]]),
      asReels([
        [1, 2],
        [2, 1],
        [1, 1],
      ]),
    ),
  );
  const shown = () => [0, 1, 2].map((reel) => game.engine.getStopedIconIndex(reel, 0));
  expect(shown()).toEqual([1, 2, 1]);

  const cash = scope.resolve(ReelCashIconsController);
  cash.initializeCashIcons([2], [50]);
  cash.updateBet(20);
  const priceOf = (animated: boolean) =>
    game.engine.iconModel.icon(2, animated)!.findByIdAs(TextRendererNode, 'price_txt')!.text;
  expect([priceOf(false), priceOf(true)]).toEqual(['1,000', '1,000']);

  await play(game.startReelsAsync(undefined, false));
  await wait(1000);
  await play(game.startReelsAsync());
  await play(game.stopReelsAsync(asReels([[2], [2], [2]])));
  expect({ icons: shown(), spins: game.engine.isSpinning }).toEqual({ icons: [2, 2, 2], spins: false });
  scope.dispose();
  await wait(100);
});
