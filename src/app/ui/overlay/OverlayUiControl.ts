import { inject } from '#core/di/inject';
import { ui } from '../controls/ui';
import { IScreenManager } from '../screen/IScreenManager';
import { LoadingSpinnerUiControl } from './LoadingSpinnerUiControl';
import { overlay } from './Overlay.scene';

/** The spinner in the middle of the screen, with a line under it. */
export class OverlayUiControl extends ui(LoadingSpinnerUiControl, overlay) {
  private readonly screen = inject(IScreenManager);

  override initializeComponents() {
    super.initializeComponents();
    this.centerIn(this.screen.projection);
    this.owns(this.screen.projectionChanged.add(this.centerIn, this));
  }

  setText(text: string) {
    this.nodes.message.text = text;
  }
}
