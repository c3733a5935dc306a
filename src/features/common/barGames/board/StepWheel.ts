import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import type { Game } from '#engine/scene/Game';
import { WheelController } from '../../progress/wheel/WheelController';
import { finishAngleOf, placeAround, turnAboutMiddle } from '../../progress/wheel/wheelGeometry';

interface StepWheelNodes {
  readonly wheelTransform: AbstractNode;
  readonly wedgeTexts: readonly TextRendererNode[];
  readonly wedgeMarks: readonly AbstractNode[];
  readonly wheelStock: ControlNode<any>;
  readonly tickSound: { extractSound(): { play(): unknown } | undefined };
}
export interface StepWheelWedge {
  readonly wedgeValue: number;
  /** Either shows as a mark on the wedge. */
  readonly hasShield?: boolean;
  readonly withBenefit?: boolean;
}

/** The wheel beside a board, which tells how far the figure goes. Its scene has the nodes of `stepWheelOf`. */
export class StepWheel {
  private readonly wheel: WheelController;

  constructor(
    private readonly nodes: StepWheelNodes,
    game: Game,
  ) {
    const { wheelTransform, wedgeTexts } = nodes;
    turnAboutMiddle(wheelTransform);
    this.wheel = new WheelController(game, wheelTransform, wedgeTexts.length);
    this.wheel.timeToStopMs = 1500;
    this.wheel.newSegment.add(() => void nodes.tickSound.extractSound()?.play(), this);
  }

  /** Without wedges the wheel says that none are left. */
  mount(wedges: readonly StepWheelWedge[] | undefined) {
    const { wheelTransform, wedgeTexts, wedgeMarks, wheelStock } = this.nodes;
    wheelTransform.visible = true;
    wheelStock.postStateMachineEvent(wedges ? 'Mounted' : 'None');
    if (!wedges) return;
    placeAround(wheelTransform, wedgeTexts, wedges.length, 16);
    placeAround(wheelTransform, wedgeMarks, wedges.length, 52);
    for (const [index, { wedgeValue, hasShield, withBenefit }] of wedges.entries()) {
      wedgeTexts[index]!.text = String(wedgeValue);
      wedgeMarks[index]!.visible = !!(hasShield || withBenefit);
    }
  }

  /** A used wheel makes room for the next one. */
  hide() {
    this.nodes.wheelTransform.visible = false;
    this.nodes.wheelStock.postStateMachineEvent('Used');
  }

  start() {
    this.wheel.start();
  }

  /** Resolves when the wedge stands under the pointer. */
  async stopAtAsync(index: number, token: CancellationToken) {
    const stopped = new TaskCompletionSource();
    const onStopped = () => void stopped.trySetResult();
    this.wheel.wheelStopped.addOnce(onStopped, this);
    using _ = token.register(() => stopped.trySetCancelled(token));
    this.wheel.stopAt(finishAngleOf(index, this.nodes.wedgeTexts.length));
    await stopped.task;
  }

  /** Halts the wheel where it is. */
  dispose() {
    this.wheel.dispose();
  }
}
