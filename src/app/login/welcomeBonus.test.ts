import { expect, test } from 'vitest';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { WelcomeBonusCollectSource, WelcomeBonusCreatedEvent } from '#framework/services/bonus/bonusEvents';
import { startingClient } from '#test/headlessClient';
import { LobbyStage } from '../lobby/LobbyStage';

test('a new guest comes into the lobby with their bonuses, and the welcome bonus is announced', async () => {
  const { scope, reach } = await startingClient();
  const heard: WelcomeBonusCreatedEvent[] = [];
  const route = on(WelcomeBonusCreatedEvent, (event) => heard.push(event));
  scope.resolve(IEventAggregator).addListener({ handle: handles({}, route) });

  const { userBonusesInfo, newUserBonusesInfo } = (await reach(LobbyStage))['parameters'];
  expect(userBonusesInfo).toMatchObject([{ bonusType: NewUserBonusType.SpecialBonus }]);
  const { id, createdTs } = [...newUserBonusesInfo!.values()][0]!;
  expect(heard).toEqual([new WelcomeBonusCreatedEvent(id, WelcomeBonusCollectSource.Manual, createdTs)]);
});
