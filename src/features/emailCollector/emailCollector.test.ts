import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { FeatureType } from '#framework/enums/FeatureType';
import { testAddresses } from '#test/addressRows';
import { client, testClients } from '#test/clientRows';
import { headlessClient } from '#test/headlessClient';
import { RegistrationRequestEvent } from '../common/emailCollector/RegistrationRequestEvent';
import { EmailCollectorApi } from './EmailCollectorApi';
import { collectedEmail } from './EmailCollectorApi.standin';
import { EmailCollectorReadyController } from './emailCollectorChecks';
import { EmailCollectorAssetsModule, EmailCollectorModule } from './EmailCollectorModule';
import { EmailCollectorConfirmationPopup, EmailCollectorRegistrationPopup } from './popups/emailCollectorControls';

testClients([client(EmailCollectorApi, { notifyClosedAsync: [[''], undefined], submitAsync: [['a@b.c'], undefined] })]);
testAddresses([
  ['POST email-collector/submit email=a%40b.c', (scope) => scope.create(EmailCollectorApi).submitAsync('a@b.c')],
]);

async function typing(email: string) {
  const game = await headlessClient(new EmailCollectorModule(), new EmailCollectorAssetsModule());
  game.player.switchFeature(FeatureType.EmailCollector);
  await game.play(game.scope.resolve(EmailCollectorReadyController).refreshAsync());
  game.scope.resolve(IEventAggregator).sendMessage(new RegistrationRequestEvent());
  const popup = await game.see(EmailCollectorRegistrationPopup);
  popup.nodes.emailInput.editableText.text = email;
  return { ...game, popup, closed: () => game.until(() => popup.isDisposed) };
}

test('a confirmed address is submitted, and closing the acknowledgement tells nothing more', async () => {
  const { popup, press, see, closed, player } = await typing(' ada@example.com ');
  await press(popup.nodes.submitBtn);
  await press((await see(EmailCollectorConfirmationPopup)).nodes.confirmBtn);
  await press(popup.nodes.okBtn);
  await closed();
  expect(player.state(collectedEmail)).toEqual({ submitted: 'ada@example.com', closings: 0 });
});

test('an invalid address is not submitted, and closing tells the service', async () => {
  const { popup, press, closed, player } = await typing('ada@');
  await press(popup.nodes.submitBtn);
  await press(popup.nodes.closeBtn);
  await closed();
  expect(player.state(collectedEmail)).toEqual({ submitted: '', closings: 1 });
});

test('the popup closes although the server is away', async () => {
  const { popup, press, closed, server } = await typing('');
  server.faults.add({ kind: 'error', path: 'closed' });
  await press(popup.nodes.closeBtn);
  await closed();
});
