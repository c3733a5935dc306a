import { expect, test } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { intoMachine } from '#standin/features';
import { featureClient } from '#test/features/featureClient';
import { GamesWidgetUiControl } from './games/gamesWidgetControls';
import { widgetController } from './WidgetControllerBase';
import { IWidgetFactory, widgetFactory } from './WidgetControllerFactory';
import { widgetEnabledChecker } from './WidgetEnabledChecker';

test('the widget of a feature that opens beside the reels joins the open machine, once', async () => {
  let shown = 0;
  class TestWidget extends widgetController({ view: GamesWidgetUiControl }) {
    protected override async onInitializeInternalAsync() {
      await this.initializeWidgetUiControlAsync();
      await this.enterSidebarAsync();
      shown++;
    }
  }
  class Checker extends widgetEnabledChecker(SidebarWidgetType.Maze, { all: [FeatureType.VeravezErididarMaze] }) {}
  const register = (builder: ContainerBuilder) =>
    void builder.registerType(widgetFactory(Checker, async () => TestWidget)).as(IWidgetFactory);
  const { walk, scope, player, play, wait } = await featureClient(undefined, { modules: [register] });
  const turn = async (isOn: boolean) => {
    player.switchFeature(FeatureType.VeravezErididarMaze, isOn);
    await play(scope.resolve(IFeaturesChecker).getFeatureStatusesAsync());
    await wait(1000);
  };
  await turn(false);
  await walk(intoMachine);
  await wait(2000);
  expect(shown).toBe(0);
  for (const isOn of [true, false, true]) await turn(isOn);
  expect(shown).toBe(1);
});
