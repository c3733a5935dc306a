import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { guardAsync } from '#core/tasks/tasks';
import type { IPoint } from '../../graphics/math/Vector2D';
import { AbstractNode } from '../../nodes/AbstractNode';
import type { IFramePulse } from '../IFramePulse';
import type { AbstractAction } from './AbstractAction';
import { ActionActivator } from './ActionActivator';
import { CountingTextAction, type ITextHolder } from './CountingTextAction';
import { AnimateProgressBarValueAction, type INumericBar } from './NumericBarValueAction';
import { MoveToNodeAction, MoveToPointAction } from './transformActions';

/** A control node lends its own pulse, any other node that of the game. */
export type ActionHost = IFramePulse | AbstractNode;

export class ActionExtensions {
  /** Ends with the action. The token, or the end of the node, stops the action where it is and cancels the task. */
  static async startActionAsync(host: ActionHost, action: AbstractAction, token?: CancellationToken) {
    token?.throwIfCancellationRequested();
    const node = host instanceof AbstractNode ? host : undefined;
    const activator = new AwaitedActivator(pulseOf(host), action);
    using _canceling = token?.register(() => activator.cancel());
    using _disposing = node?.disposed.add(activator.cancel, activator);
    if (node?.isDisposed) activator.cancel();
    else activator.start();
    await activator.source.task;
  }
  /** Ends in any case; a failure is logged. */
  static async startActionSafeAsync(host: ActionHost, action: AbstractAction, token?: CancellationToken) {
    await guardAsync(action, 'the action failed', () => ActionExtensions.startActionAsync(host, action, token));
  }

  /** To a point of the node's parent, or to wherever another node stands. */
  static getMoveAction(node: AbstractNode, destination: IPoint | AbstractNode, duration: number) {
    return destination instanceof AbstractNode
      ? new MoveToNodeAction(node, destination, duration)
      : new MoveToPointAction(node, destination, duration);
  }
  static getAnimateProgressBarValueAction(bar: INumericBar, from: number, to: number, duration: number) {
    return new AnimateProgressBarValueAction(bar, from, to, duration);
  }
  /** Counts from the number that is shown. */
  static getAnimateTextLabelDigitActionV3(textNode: ITextHolder, target: number, duration: number) {
    return new CountingTextAction(textNode, undefined, target, duration);
  }
}

export function pulseOf(host: ActionHost): IFramePulse {
  if (!(host instanceof AbstractNode)) return host;
  return host.isControlNode() ? host.framePulse : host.game.framePulse;
}

class AwaitedActivator extends ActionActivator {
  readonly source = new TaskCompletionSource();

  cancel() {
    this.stop();
    this.source.trySetCancelled();
  }

  protected override onEnded() {
    this.source.trySetResult();
  }
  protected override onFailed(error: unknown) {
    this.source.trySetError(error);
  }
}
