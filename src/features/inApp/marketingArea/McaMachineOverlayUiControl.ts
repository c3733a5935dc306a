import { IconOverlay } from '#app/lobby/icons/IconOverlay';
import type { ILobbySlotIcon } from '#app/lobby/icons/ILobbySlotIcon';
import type { IconModel } from '#app/lobby/icons/SlotModel';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { DisposableStore } from '#core/DisposableStore';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { machineOverlay } from '../InApp.scene';

/** Stands over a banner that leads to a machine, and follows that machine as its icon does. */
export class McaMachineOverlayUiControl extends ui(SceneUiControlBase, machineOverlay) implements ILobbySlotIcon {
  private readonly subscriptions = this.owns(new DisposableStore());

  setModel(model: IconModel | undefined) {
    this.unsubscribe();
    this.lock_Hide();
    this.loading_Hide();
    this.prizePool_Hide();
    const machine = model?.machine;
    if (!machine) return;
    for (const overlay of machine.overlays) this.overlayAdded(overlay);
    for (const subscription of [
      machine.overlayAdded.add(this.overlayAdded, this),
      machine.overlayRemoved.add(this.overlayRemoved, this),
      machine.downloadProgress.add(this.downloadProgress, this),
      machine.lockAnimationTrigger.add(this.showLockAnimation, this),
      machine.prizePoolUpdate.add(this.prizePoolUpdate, this),
      machine.deinitialized.add(this.onModelDeinitialized, this),
    ]) {
      this.subscriptions.add(subscription);
    }
  }

  unsubscribe() {
    this.subscriptions.clear();
  }

  private overlayAdded(overlay: IconOverlay) {
    if (overlay === IconOverlay.Loading) this.loading_Show();
    else if (overlay === IconOverlay.LockTitle) this.lock_Locked();
  }

  private overlayRemoved(overlay: IconOverlay) {
    if (overlay === IconOverlay.Loading) this.loading_Hide();
    else if (overlay === IconOverlay.LockTitle) this.lock_Hide();
  }

  private downloadProgress(progress: number) {
    this.nodes.progressText.text = `${Math.round(100 * progress)}%`;
  }

  private showLockAnimation() {
    this.lock_Unlock();
  }

  private prizePoolUpdate(prizePool: number) {
    this.nodes.prizePoolText.text = TypeExtensions.toCommaSeparatedString(prizePool);
    this.nodes.prizePool.postStateMachineEvent(prizePool > 0 ? 'Show' : 'Hide');
  }

  private onModelDeinitialized() {
    this.setModel(undefined);
  }
}
