import { expect, test } from 'vitest';
import { GenericPopup } from '#app/ui/popups/system/GenericPopup';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import type { FeatureGate } from '#framework/assets/FeatureGate';
import { headlessClient } from '#test/headlessClient';
import { artWaiter } from './artWaiter';

test('the notice that art is on its way leaves when it has arrived, and the press goes on', async () => {
  const onFeatureReady = new Signal();
  const gate = {
    isFeatureReady: false,
    onFeatureReady,
    hurry() {},
    whenReadyAsync: () => waitForAsync(onFeatureReady),
  };
  class Button {
    readonly isArtThereAsync = artWaiter(gate as unknown as FeatureGate);
  }
  const { scope, see, play, wait, isSeen } = await headlessClient();
  const pressed = scope.create(Button).isArtThereAsync();
  const { rootNode } = await see(GenericPopup);
  await wait(1000);
  expect(isSeen(rootNode)).toBe(true);
  gate.isFeatureReady = true;
  onFeatureReady.emit();
  expect((await play(pressed)).value).toBe(true);
});
