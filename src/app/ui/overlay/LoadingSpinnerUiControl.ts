import type { IRectangle } from '#engine/graphics/math/RectangleBase';
import { SceneUiControlBase } from '../controls/SceneUiControlBase';
import { ui } from '../controls/ui';
import { loadingSpinner } from './LoadingSpinner.scene';

const degreesPerMillisecond = 0.3;

export class LoadingSpinnerUiControl extends ui(SceneUiControlBase, loadingSpinner) {
  override initializeComponents() {
    const { transformModel, boundingRect } = this.nodes.spinner;
    const { x, y } = boundingRect.center;
    transformModel.setPosition(
      transformModel.x - transformModel.originX + x,
      transformModel.y - transformModel.originY + y,
    );
    transformModel.setOrigin(x, y);
    this.owns(this.framePulse.framePulsate.add(this.turn, this));
  }

  centerIn(area: IRectangle) {
    const { x, y } = this.rootNode.boundingRect.center;
    this.rootNode.transformModel.setPosition(area.x + area.width / 2 - x, area.y + area.height / 2 - y);
  }

  private turn(milliseconds: number) {
    const { transformModel } = this.nodes.spinner;
    transformModel.angle = (transformModel.angle + degreesPerMillisecond * milliseconds) % 360;
  }
}
