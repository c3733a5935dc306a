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

/** What an action runs on. A control node provides its own pulse, and any other node that of the game. */
export type ActionHost = IFramePulse | AbstractNode;

export class ActionExtensions {
  /**
   * Resolves when the action ends. Cancelling the token or disposing the node stops the action where it is and rejects
   * as cancelled.
   */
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

  /** Like `startActionAsync`, but always resolves. A failure is logged. */
  static async startActionSafeAsync(host: ActionHost, action: AbstractAction, token?: CancellationToken) {
    await guardAsync(action, 'the action failed', () => ActionExtensions.startActionAsync(host, action, token));
  }

  /** Returns an action that moves the node to a point of its parent, or to the position of another node. */
  static getMoveAction(node: AbstractNode, destination: IPoint | AbstractNode, duration: number) {
    return destination instanceof AbstractNode
      ? new MoveToNodeAction(node, destination, duration)
      : new MoveToPointAction(node, destination, duration);
  }

  static getAnimateProgressBarValueAction(bar: INumericBar, from: number, to: number, duration: number) {
    return new AnimateProgressBarValueAction(bar, from, to, duration);
  }

  /** Returns an action that counts from the number that is shown to `target`. */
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

  onPulseEnded() {
    this.cancel();
  }

  protected override onEnded() {
    this.source.trySetResult();
  }

  protected override onFailed(error: unknown) {
    this.source.trySetError(error);
  }
}
