import { IStageManager } from '#app/stages/IStageManager';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { IScreenFactory } from '#app/ui/popups/system/ScreenFactory';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { delay, whenAny } from '#core/tasks/tasks';
import type { FeatureGate } from '#framework/assets/FeatureGate';

const longestWait = 4 * SECOND;

/**
 * For a press on a feature whose art may still be on its way, as it is right after the start: `private readonly
 * isArtThereAsync = artWaiter(this.gate)`. The call waits for a moment; if that does not suffice, it tells the player and
 * resolves to false.
 */
export function artWaiter(gate: FeatureGate): () => Promise<boolean> {
  const overlays = inject(IOverlayController);
  const tellAsync = artNotice();

  return async () => {
    if (gate.isFeatureReady) return true;
    gate.hurry();
    {
      using _ = overlays.showGlobalOverlay({ name: 'Art', delay: 300 });
      await whenAny([gate.whenReadyAsync(), delay(longestWait)]);
    }
    if (gate.isFeatureReady) return true;
    await tellAsync();
    return false;
  };
}

/** Makes a call that tells the player that the art is still on its way. */
export function artNotice(): () => Promise<void> {
  const screens = inject(IScreenFactory);
  const stages = inject.lazy(IStageManager);

  return async () => {
    using notice = await screens.assetsOnTheWayPopup();
    await getCurrentViewContext(stages())?.showModalPopupV3Async(notice);
  };
}
