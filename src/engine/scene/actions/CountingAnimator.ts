import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '../../nodes/AbstractNode';
import { ActionExtensions } from './ActionExtensions';
import { CountingTextAction, type ITextHolder } from './CountingTextAction';

/** Counts the number in a text node from one value to another. */
export class CountingAnimator {
  /** The length of one count, in milliseconds. */
  countingDuration = 1000;

  constructor(
    private readonly from: number,
    private readonly to: number,
    private readonly textNode: AbstractNode & ITextHolder,
  ) {}

  startAsync(token?: CancellationToken): Promise<void> {
    const counting = new CountingTextAction(this.textNode, this.from, this.to, this.countingDuration);
    return ActionExtensions.startActionAsync(this.textNode, counting, token);
  }
}
