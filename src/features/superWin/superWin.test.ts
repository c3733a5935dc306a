import { expect, test } from 'vitest';
import { LivingControls } from '#app/ui/controls/LivingControls';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { SuperWinIndicatorUiControl } from './SuperWinIndicatorUiControl';
import { SuperWinModule } from './SuperWinModule';
import { SuperWinApi } from './SuperWinService';

testClients([client(SuperWinApi, { getSettingsAsync: [[], { eligibleGroups: ['everybody'] }] })]);

test.each([
  [0, true],
  [1, false],
])('the machine at place %i of the lobby shows whether it can bring a super win: %s', async (index, expected) => {
  const { walk, wait, scope } = await featureClient('Super win', { modules: [new SuperWinModule()] });
  await walk([{ press: 'LobbySlotIconBase.iconBtn', index }, intoMachine[1]!]);
  await wait(2000);
  expect(!!scope.resolve(LivingControls).find(SuperWinIndicatorUiControl)).toBe(expected);
});
