import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ProgressBarNode } from '#engine/nodes/controls/ProgressBarNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import type { IconIndex } from '../../reels/data/cells';
import { StickyWildEntityManager } from '../../reels/icons/StickyWildEntityManager';
import { centerOn, flyAction } from '../bonus/flights';
import { MinigameProgressiveTools } from '../jackpots/jackpotRules';
import { requiredNode } from '../requiredNode';

export interface IProgressPanelView {
  initialize(): void;
  /** Shows the value at once. */
  resetProgress(value?: number, size?: number): void;
  /** The icons fly to the panel, which then shows the value. */
  incrementProgress(value: number, size: number, icons: readonly IconIndex[], token: CancellationToken): Promise<void>;
}
export const IProgressPanelView = service<IProgressPanelView>('IProgressPanelView');

const flyDuration = 450;
const fillDuration = 250;

/** The meter of `progressPanel`: a picture, a bar and its count. */
export class ProgressMeterView implements IProgressPanelView {
  protected readonly environment = inject(MachineEnvironment);
  protected panel!: ControlNode;
  protected flyObjects: readonly ControlNode[] = [];
  private bar!: ProgressBarNode;
  private countText!: TextRendererNode;
  private value = 0;
  private size = 0;

  initialize() {
    const { gameScene } = this.environment;
    this.panel = requiredNode(gameScene, ControlNode, 'progress_panel');
    this.bar = requiredNode(this.panel, ProgressBarNode, 'progress_bar');
    this.countText = requiredNode(this.panel, TextRendererNode, 'progress_txt');
    this.flyObjects = gameScene.findAllByPattern('progress_fly_{0}');
  }

  resetProgress(value = 0, size = this.size) {
    this.show(value, size);
    this.bar.numeric.setValues(0, size ? value / size : 0, 1);
    this.panel.postStateMachineEvent('default');
  }

  async incrementProgress(value: number, size: number, icons: readonly IconIndex[], token: CancellationToken) {
    const flights = icons
      .slice(0, this.flyObjects.length)
      .map((icon, index) => this.getFlyBallAction(icon, this.flyObjects[index]!));
    const action = new SequenceInterval([
      new ParallelInterval(flights),
      new FuncIntervalAction(() => this.show(value, size)),
      MinigameProgressiveTools.smoothUpdate(this.bar, 0, size, this.value, value, fillDuration),
    ]);
    await ActionExtensions.startActionAsync(this.environment.game.framePulse, action, token);
    if (value >= size) await this.panel.postStateMachineEventAsync('full', token);
  }

  getFlyBallAction(icon: IconIndex, ball: ControlNode): AbstractAction {
    return new SequenceInterval([
      ...this.getAppearActions(icon, ball),
      flyAction(ball, this.panel.getWorldCenterPosition(), flyDuration),
      new FuncIntervalAction(() => ball.postStateMachineEvent('default')),
    ]);
  }

  protected textOf(value: number, size: number) {
    return size ? `${value} / ${size}` : 'Find them!';
  }

  protected getAppearActions(icon: IconIndex, ball: ControlNode) {
    return [
      new FuncIntervalAction(() => centerOn(ball, this.middleOf(icon))),
      new FuncIntervalAction(() => ball.postStateMachineEvent('show')),
    ];
  }

  protected middleOf(icon: IconIndex): IPoint {
    return StickyWildEntityManager.getIconMiddlePosition(this.environment.reelEngine, icon);
  }

  private show(value: number, size: number) {
    this.value = value;
    this.size = size;
    this.countText.text = this.textOf(value, size);
  }
}
