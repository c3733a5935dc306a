import { expect, test } from 'vitest';
import { ServerErrorException } from '#framework/api/pipeline/apiErrors';
import { NoResponseException } from '#net/http/httpErrors';
import { headlessClient } from '#test/headlessClient';
import { LivingControls } from '../../ui/controls/LivingControls';
import { GenericPopup } from '../../ui/popups/system/GenericPopup';
import { ISlotRequestFacade } from './ISlotRequestFacade';

const away = new NoResponseException('away');
const refusal = (errorCode: number) => new ServerErrorException({ errorCode });

/** Makes a call that fails with these errors, one after the other, and has no end after the last. */
async function callWith(...errors: Error[]) {
  const client = await headlessClient();
  const { scope, see, wait } = client;
  const call = () => (errors.length ? Promise.reject(errors.shift()!) : new Promise<never>(() => {}));
  scope
    .resolve(ISlotRequestFacade)
    .callAndRepeatWhileFails(call)
    .catch(() => {});
  await see(GenericPopup);
  await wait(3000);
  const popups = scope.resolve(LivingControls).all.filter((control) => control instanceof GenericPopup);
  return popups.map(({ nodes }) => nodes.title.text);
}

test.each([
  ['a line that is down', [away, away], 'No connection'],
  ['a server that is overloaded', [refusal(503), refusal(503)], 'Server busy'],
  ['a server that has lost the session meanwhile', [refusal(503), refusal(503), refusal(401)], 'Session expired'],
])('%s is told in one popup', async (_, errors, title) => {
  expect(await callWith(...errors)).toEqual([title]);
});
