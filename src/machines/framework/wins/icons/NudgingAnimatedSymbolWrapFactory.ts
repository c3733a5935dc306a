import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { RepeatInterval } from '#engine/scene/actions/repeatActions';
import { IconWrapper } from '../../reels/icons/IconWrapper';

const nudging = 'nudging';

/** Prepares icons that have an animation for the time in which they are nudged. */
export class NudgingAnimatedSymbolWrapFactory {
  createAnimatedSymbolWrap(icon: AbstractNode): ControlNode {
    const wrap = IconWrapper.wrapIcon(icon);
    IconWrapper.collectActions(wrap, '');
    wrap.actions.set(nudging, new RepeatInterval(wrap.collectParallelAction(nudging)));
    return wrap;
  }
}
