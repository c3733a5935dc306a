import { ProgressBarNode } from '#engine/nodes/controls/ProgressBarNode';
import { formatComposite } from '#engine/text/numericPattern';
import { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import { ui } from '../../ui/controls/ui';
import { iconOverlay, lockOverlay } from './Icons.scene';

/** Any overlay; it is created with the overlay's name. */
export class IconOverlayUiControl extends ui(SceneUiControlBase, iconOverlay) {
  private readonly bars = this.rootNode.findByType(ProgressBarNode);

  /** From 0 to 1, where the overlay has a bar. */
  setProgress(progress: number) {
    for (const bar of this.bars) bar.numeric.value = progress;
  }
}

export class LockOverlayUiControl extends ui(SceneUiControlBase, lockOverlay) {
  private readonly pattern = this.nodes.value.text;

  setLevel(level: number) {
    this.nodes.value.text = formatComposite(this.pattern, level);
  }

  /** Draws the eye to the level. */
  show(level: number) {
    this.setLevel(level);
    this.lockStates_Shake();
  }
}
