import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { barPositions } from '#framework/api/boardGames/BarAccumulationApi.standin';
import { picksOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { client, testClients } from '#test/clientRows';
import { panelClient } from '#test/features/panelClient';
import { TreasureHuntProgressPanelUiControl } from './panel/TreasureHuntProgressPanelUiControl';
import { TreasureHuntApi } from './TreasureHuntApi';
import { TreasureHuntModule } from './TreasureHuntModule';
import { TreasureHuntSubStageClosedEvent } from './treasureHuntServices';

testClients([client(TreasureHuntApi, { getGameInfoAsync: [[1], { boardName: 'Island' }] })], new TreasureHuntModule());

const start = async () => {
  const client = await panelClient({
    feature: FeatureType.TreasureHunt,
    bar: 'TreasureHunt',
    modules: [new TreasureHuntModule()],
    show: (player) => void (player.state(barPositions).TreasureHunt = 99),
  });
  return { ...client, panel: await client.see(TreasureHuntProgressPanelUiControl) };
};

test('a bar that is full at the cap of wheels stays full, and the board opens after the animations', async () => {
  const { panel, player, walk, until, boards } = await start();
  picksOf(player, 'TreasureHunt').free = 18;
  await walk([{ spins: 1 }]);
  await until(() => panel.nodes.barCompleted.isInState('Completed'));
  expect(boards).toEqual([]);
  await until(() => boards.length === 1);
  expect({ wheels: panel.nodes.picksText.text, bar: panel.nodes.progressBar.numeric.value }).toEqual({
    wheels: '20',
    bar: 1,
  });
});

test('a game that cannot be read when its screen has closed empties the panel and switches its buttons off', async () => {
  const { panel, server, scope, walk, wait, until, boards, takeErrors } = await start();
  server.faults.add({ kind: 'error', path: '/info', times: 9 });
  scope.resolve(IEventAggregator).sendMessage(new TreasureHuntSubStageClosedEvent());
  await until(() => panel.nodes.picksText.text === '');
  await walk(['TreasureHuntProgressPanel.goPlayBtn']);
  await wait(500);
  expect({ boards, errors: takeErrors().length }).toEqual({ boards: [], errors: 1 });
});
