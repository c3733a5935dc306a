import { expect, test } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { INetworkStatusMonitor } from '#framework/services/connection/NetworkStatusMonitor';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { intoMachine } from '#standin/features';
import { featureClient } from '#test/features/featureClient';
import { GamesWidgetUiControl } from './games/gamesWidgetControls';
import { widgetController } from './WidgetControllerBase';
import { IWidgetFactory, widgetFactory } from './WidgetControllerFactory';
import { widgetEnabledChecker } from './WidgetEnabledChecker';

async function start() {
  const widget = { canLoad: true, canRead: true, shown: 0 };
  class TestWidget extends widgetController({ view: GamesWidgetUiControl }) {
    protected override async onInitializeInternalAsync() {
      await this.initializeWidgetUiControlAsync();
      if (!widget.canRead) return;
      await this.enterSidebarAsync();
      widget.shown++;
    }
  }
  class Checker extends widgetEnabledChecker(SidebarWidgetType.Maze, { all: [FeatureType.VeravezErididarMaze] }) {}
  const loadAsync = async () => {
    if (!widget.canLoad) throw new Error('the script is out of reach');
    return TestWidget;
  };
  const register = (builder: ContainerBuilder) =>
    void builder.registerType(widgetFactory(Checker, loadAsync)).as(IWidgetFactory);
  const client = await featureClient(undefined, { modules: [register] });
  const turn = async (isOn: boolean) => {
    client.player.switchFeature(FeatureType.VeravezErididarMaze, isOn);
    await client.play(client.scope.resolve(IFeaturesChecker).getFeatureStatusesAsync());
    await client.wait(1000);
  };
  return { ...client, widget, turn };
}

test('the widget of a feature that opens beside the reels joins the open machine, once', async () => {
  const { walk, wait, widget, turn } = await start();
  await turn(false);
  await walk(intoMachine);
  await wait(2000);
  expect(widget.shown).toBe(0);
  for (const isOn of [true, false, true]) await turn(isOn);
  expect(widget.shown).toBe(1);
});

test.each([
  ['could not read its data', 'canRead'],
  ['could not load its script', 'canLoad'],
] as const)('a widget that %s joins the open machine when the line is back, once', async (_what, step) => {
  const { walk, wait, scope, widget, turn, takeErrors } = await start();
  await turn(true);
  widget[step] = false;
  await walk(intoMachine);
  await wait(2000);
  takeErrors();
  widget[step] = true;
  for (let times = 0; times < 2; times++) {
    for (const isConnected of [false, true]) scope.resolve(INetworkStatusMonitor).setConnected(isConnected);
    await wait(4000);
    expect(widget.shown).toBe(1);
  }
});
