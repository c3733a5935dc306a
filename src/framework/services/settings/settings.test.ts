import { expect, test } from 'vitest';
import { RootEventAggregator } from '#core/bus/EventAggregator';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { construct, stub } from '#core/di/testing';
import { recordLog } from '#core/logging/testing';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { delay } from '#core/tasks/tasks';
import { GameSettingsApi } from '../../api/gameSettings/GameSettingsApi';
import { CloudUserSettings } from '../../enums/CloudUserSettings';
import { DynamicAssetType } from '../../enums/DynamicAssetType';
import { UserChangedEvent } from '../session/sessionEvents';
import { GameSettings } from './GameSettings';
import { UserSettingProvider } from './UserSettingProvider';
import { UserSettingsApi } from './UserSettingsApi';

const { EducationalJourneyCompleted, RecommendedMachinePointer } = CloudUserSettings;

function openCloudSettings(api: Partial<UserSettingsApi>) {
  const bus = new RootEventAggregator();
  const settings = construct(UserSettingProvider, [], stub(UserSettingsApi, api), stub(IEventAggregator, bus));
  return { bus, settings };
}

test('changes reach the server one at a time, the latest last, and a lost one with the next', async () => {
  using log = recordLog();
  const sent: string[] = [];
  const first = new TaskCompletionSource();
  const putAsync = async (key: string, value: string) => (sent.push(`${key}=${value}`) === 1 ? first.task : undefined);
  const { settings } = openCloudSettings({ putAsync });
  settings.put('lost', true);
  for (const pointer of [1, 2, 3]) settings.put(RecommendedMachinePointer, pointer);
  expect(sent).toEqual(['lost=true']);

  first.setError(new Error('offline'));
  await delay(0);
  settings.put('next', 'text');
  await delay(0);
  expect(sent).toEqual(['lost=true', 'RecommendedMachinePointer=3', 'lost=true', 'next="text"']);
  expect(log.warnings).toHaveLength(1);
});

test('a setting that has not changed is not sent, but takes a lost one along', async () => {
  using log = recordLog();
  const sent: string[] = [];
  const putAsync = async (key: string) => {
    if (sent.push(key) === 1) throw new Error('offline');
  };
  const { settings } = openCloudSettings({ getAsync: async () => new Map([['same', '1']]), putAsync });
  await settings.loadAsync();
  settings.put('lost', true);
  await delay(0);
  settings.put('same', 1);
  await delay(0);
  expect({ sent, warnings: log.warnings.length }).toEqual({ sent: ['lost', 'lost'], warnings: 1 });
});

test('a slow answer undoes no change, and does not reach the next player', async () => {
  const stored = new Map(
    Object.entries({ RecommendedMachinePointer: '1', EducationalJourneyCompleted: 'true', damaged: '{' }),
  );
  const { bus, settings } = openCloudSettings({ getAsync: async () => stored, putAsync: async () => {} });
  const read = () => [
    settings.get(Number, RecommendedMachinePointer),
    settings.get(Boolean, EducationalJourneyCompleted),
  ];

  const loading = settings.loadAsync();
  settings.put(RecommendedMachinePointer, 2);
  await loading;
  expect([...read(), settings.get(Number, 'damaged', 7)]).toEqual([2, true, 7]);

  const lateLoading = settings.loadAsync();
  bus.sendMessage(new UserChangedEvent());
  await lateLoading;
  expect(read()).toEqual([undefined, false]);
});

test('game settings are read as operators type them, and a slip costs only its own setting', async () => {
  using log = recordLog();
  const sent = new Map(
    Object.entries({
      dynamic_assets_ids: "{'MAZE': 12, 'unheard of': 1}",
      booster_trigger_cooldown: '{oops',
      pet_tolv_bubble_chat_cooldown: '3',
    }),
  );
  const settings = construct(GameSettings, [], stub(GameSettingsApi, { getGameSettingsByNameAsync: async () => sent }));
  await settings.loadAsync();
  expect(settings.dynamicAssetsIds).toEqual(new Map([[DynamicAssetType.Maze, 12]]));
  expect([settings.boosterTriggerCooldown.size, settings.petTOLVBubbleChatCooldown, log.warnings.length]).toEqual([
    0, 3, 1,
  ]);
});
