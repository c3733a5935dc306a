import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Point } from '#engine/graphics/math/Point';
import type { IWatermarkStateProvider } from '../../../framework/components/watermarks/watermarkData';
import { ISlotUiControlFactory } from '../../../framework/screen/controls/ISlotUiControlFactory';
import { frameWatermarkScene } from './FrameWatermark.scene';

export class FrameWatermarkUiControl extends ui(SceneUiControlBase, frameWatermarkScene) {
  readonly node = this.rootNode;
  currentPosition = new Point();
}

/** One frame serves all watermarks. */
export class FrameWatermarkStateProvider implements IWatermarkStateProvider {
  private readonly controlFactory = inject(ISlotUiControlFactory);
  private control: FrameWatermarkUiControl | undefined;

  async initializeAsync(token: CancellationToken) {
    this.control = await this.controlFactory.createAndInitializeAsync(FrameWatermarkUiControl, { token });
  }

  getWatermarkState() {
    return this.control;
  }

  dispose() {
    this.control?.dispose();
  }
}
