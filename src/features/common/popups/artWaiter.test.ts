import { expect, test } from 'vitest';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { GenericPopup } from '#app/ui/popups/system/GenericPopup';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import type { FeatureGate } from '#framework/assets/FeatureGate';
import { headlessClient } from '#test/headlessClient';
import { artWaiter } from './artWaiter';

async function pressAsync(state: Partial<FeatureGate>) {
  const onFeatureReady = new Signal();
  const gate = {
    isFeatureReady: false,
    isFeatureEnabled: true,
    onFeatureReady,
    hurry() {},
    whenReadyAsync: () => waitForAsync(onFeatureReady),
    ...state,
  };
  class Button {
    readonly isArtThereAsync = artWaiter(gate as unknown as FeatureGate);
  }
  const client = await headlessClient();
  return { ...client, gate, onFeatureReady, pressed: client.scope.create(Button).isArtThereAsync() };
}

test.each([{ isFeatureEnabled: false }, { isFeatureUnderMaintenance: true }])(
  'a feature that is closed says so at once: %j',
  async (state) => {
    const { see, press, play, pressed } = await pressAsync(state);
    const pressedAt = Date.now();
    const { nodes } = await see(GenericPopup);
    expect([nodes.title.text, Date.now() - pressedAt < 1000]).toEqual(['Back soon', true]);
    await press(nodes.okBtn);
    expect((await play(pressed)).value).toBe(false);
  },
);

test('the notice that art is on its way leaves when it has arrived, and the press goes on', async () => {
  const { see, play, wait, isSeen, scope, gate, onFeatureReady, pressed } = await pressAsync({});
  const overlays = scope.resolve(IOverlayController);
  const { rootNode } = await see(GenericPopup);
  await wait(1000);
  expect(isSeen(rootNode)).toBe(true);
  gate.isFeatureReady = true;
  onFeatureReady.emit();
  expect((await play(pressed)).value).toBe(true);
  expect(overlays.tellsToWait, 'no flash before the page').toBe(true);
  await wait(1000);
  expect(overlays.tellsToWait).toBe(false);
});
