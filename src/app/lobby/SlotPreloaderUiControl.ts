import { SceneUiControlBase } from '../ui/controls/SceneUiControlBase';
import { ui } from '../ui/controls/ui';
import { slotPreloader } from './SlotPreloader.scene';

/** Covers the screen while a machine loads. */
export class SlotPreloaderUiControl extends ui(SceneUiControlBase, slotPreloader) {
  /** It lies between 0 and 1. */
  setProgress(progress: number) {
    this.nodes.progressBar.numeric.value = progress;
  }
}
