import { inspect } from 'node:util';
import { expect, test, vi } from 'vitest';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { recordLog } from '#core/logging/testing';
import { FileConsistentKeyValueStorage } from '#core/storage/FileConsistentKeyValueStorage';
import { MemoryStorage } from '#core/storage/IDeviceStorage';
import { SlotStage } from '#machines/framework/screen/stage/SlotStage';
import { NoResponseException } from '#net/http/httpErrors';
import { startedClient, type StartOptions } from '#test/headlessClient';
import { DEMO_MACHINE } from '#test/playMachine';
import { LobbyStage } from '../../lobby/LobbyStage';
import { OpenMachineEvent } from '../../stages/stageEvents';
import { DeepLinkManager } from './DeepLinkManager';
import { DeepLinkNavigationEvent, DeepLinkPlace, IDeepLinkCoupons } from './deepLinkTargets';
import { IDeepLinkHandler } from './IDeepLinkHandler';
import { IntentDeepLinkSource } from './IntentDeepLinkSource';

async function open({ unanswered = '', ...options }: StartOptions & { unanswered?: string } = {}) {
  const applied: string[] = [];
  const redeemAsync = async (coupon: string) => {
    applied.push(`coupon ${coupon}`);
    if (coupon === unanswered) throw new NoResponseException();
  };
  const coupons = (builder: ContainerBuilder) => builder.register(IDeepLinkCoupons, () => ({ redeemAsync }));
  const client = await startedClient({ ...options, modules: [coupons, ...(options.modules ?? [])] });
  const handle = handles(
    {},
    on(DeepLinkNavigationEvent, ({ place }) => applied.push(`place ${DeepLinkPlace[place]}`)),
    on(OpenMachineEvent, ({ gameSubTypeId }) => applied.push(`machine ${gameSubTypeId}`)),
  );
  client.scope.owns(client.scope.resolve(IEventAggregator).addListener({ handle }, true));
  const followAsync = async (...queries: string[]) => {
    const { linkHandled } = client.scope.resolve(IDeepLinkHandler);
    for (const query of queries) linkHandled.emit(new DeepLinkManager(`varnica://open?${query}`).linkItem);
    await client.wait(2000);
  };
  return { ...client, applied, followAsync };
}

test('a link applies its coupon, place and machine in this order, once however often it is announced', async () => {
  const { applied, followAsync, analytics } = await open();
  const query = 'MachineId=7&Navigation=inbox&CouponToken=secret1&cmp=spring';
  await followAsync(query, query);
  const steps = ['coupon secret1', 'place Inbox', 'machine 7'];
  expect(applied).toEqual(steps);
  const tracked = analytics.map((event) => inspect(event, { depth: 4 })).filter((text) => text.includes('spring'));
  expect(tracked).toEqual([expect.not.stringContaining('secret1')]);
  await followAsync(query); // the player has pressed it again
  expect(applied).toEqual([...steps, ...steps]);
});

test.each(['Navigation=https://evil.test', 'Navigation=99', 'MachineId=1e9'])('"%s" is refused', async (query) => {
  const { applied, followAsync } = await open();
  using log = recordLog();
  await followAsync(query);
  expect({ applied, warnings: log.warnings }).toEqual({ applied: [], warnings: [expect.stringContaining('Refused')] });
});

test('a coupon that got no answer waits for the next start, and the other links go on', async () => {
  const storage = new MemoryStorage();
  const links = ['kept', 'lost'].map((name) => ({ link: `varnica://open?CouponToken=${name}` }));
  new FileConsistentKeyValueStorage(undefined, storage).set('DeepLinksSettingKey', JSON.stringify(links));
  const first = await open({ storage, unanswered: 'lost' });
  await first.followAsync();
  expect(first.applied).toEqual(['coupon lost', 'coupon kept']);
  first.game.dispose();

  const second = await open({ storage, server: first.server });
  await second.followAsync();
  expect(second.applied).toEqual(['coupon lost']);
});

test('in a machine a referral is applied at once; one without an answer and all other coupons wait for the lobby', async () => {
  const { applied, followAsync, lobby, reach, wait } = await open({ unanswered: 'lost' });
  const [machine] = await Promise.all([reach(SlotStage), lobby.tryToRunSlotGame(DEMO_MACHINE)]);
  for (const coupon of ['ReferralsCouponToken=friend', 'ReferralsCouponToken=lost', 'CouponToken=later']) {
    await followAsync(coupon);
  }
  expect(applied).toEqual(['coupon friend', 'coupon lost']);
  machine.finishStage();
  await reach(LobbyStage);
  await wait(2000);
  expect(applied.slice(2).sort()).toEqual(['coupon later', 'coupon lost']);
});

test('the intents that a phone stored before the start are applied newest first', async () => {
  const storage = new MemoryStorage();
  const intents = ['old', 'new'].map((name) => ({ dataString: `varnica://open?CouponToken=${name}` }));
  storage.setItem('intents', JSON.stringify([...intents, { dict: {} }]));
  const phone = (builder: ContainerBuilder) =>
    builder.registerType(IntentDeepLinkSource).singleInstance().autoActivate();
  const settings = { intentParams: intents[0] as unknown };
  vi.stubGlobal('client_settings', settings);
  const { applied, followAsync } = await open({ storage, modules: [phone] });
  await followAsync();
  expect({ applied, left: storage.getItem('intents'), ...settings }).toEqual({
    applied: ['coupon new', 'coupon old'],
    left: null,
    intentParams: null,
  });
});
