import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { Signal } from '#core/signals/Signal';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { placeInRow } from '../../rewards/icons/placeInRow';
import { prizeWheel } from './PrizeWheel.scene';

export interface IWheelUiControl extends PopupLayoutBase<void> {
  readonly spin: Signal;
  readonly collect: Signal;
  /** The node that turns. */
  readonly wheelTransform: AbstractNode;
  /** The place of the won reward. */
  readonly rewardHolder: ContainerNode;
  sectorsCount: number;
  /** Returns the wheel's angle at which the sector stands under the pointer. */
  getSectorAngle(index: number): number;
  setIcon(index: number, icon: SceneUiControlBase): void;
  showState(state: 'Spin' | 'Spinning' | 'Collect'): void;
  playTick(): void;
}

/** A wheel of up to 16 sectors. For a look of its own a feature extends it: `ui(PrizeWheelUiControl, itsScene)`. */
export class PrizeWheelUiControl
  extends ui(PopupV3Layout, prizeWheel, { spin: 'spinBtn', collect: 'collectBtn' })
  implements IWheelUiControl
{
  readonly wheelTransform = this.nodes.wheelTransform;
  readonly rewardHolder = this.nodes.rewardHolder;
  private readonly radius = this.wheelTransform.boundingRect.width / 2;
  private count = 0;

  get sectorsCount() {
    return this.count;
  }

  set sectorsCount(count: number) {
    const { radius, nodes } = this;
    this.count = count;
    // Each node turns about the hub, which lies below it.
    const place = (node: AbstractNode, index: number, step: number, top: number, scale: number) => {
      node.visible = index < count;
      node.transformModel.setOrigin(node.boundingRect.width / 2, top / scale);
      node.transformModel.setPosition(radius, radius);
      node.transformModel.setScale(scale);
      node.transformModel.angle = ((index + step) * 360) / count;
    };
    nodes.spokes.forEach((spoke, index) => place(spoke, index, 0.5, radius - 14, 1));
    nodes.wedges.forEach((wedge, index) => place(wedge, index, 0, radius - 26, Math.min(1, 8 / count)));
  }

  override initializeComponents() {
    super.initializeComponents();
    const { transformModel } = this.wheelTransform;
    const { x, y, originX, originY } = transformModel;
    transformModel.setOrigin(this.radius, this.radius);
    transformModel.setPosition(x - originX + this.radius, y - originY + this.radius);
  }

  getSectorAngle(index: number) {
    return (360 - (360 * index) / this.count) % 360;
  }

  setIcon(index: number, icon: SceneUiControlBase) {
    const wedge = this.nodes.wedges[index];
    if (!wedge) return icon.dispose();
    wedge.removeAllChildren();
    placeInRow(wedge, [icon]);
  }

  showState(state: 'Spin' | 'Spinning' | 'Collect') {
    this.nodes.wheelStates.postStateMachineEvent(state);
    this.nodes.spinBtn.postStateMachineEvent(state === 'Spin' ? 'Up' : 'Dis');
  }

  playTick() {
    this.nodes.tickSound.extractSound()?.play();
  }
}
