import { service } from '#core/di/service';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';

/**
 * For a machine on which something lies over the icons, or in which each cell has an engine of its own: says what plays
 * in a cell while a win is shown. All win animations ask it, once the machine registers it:
 *
 *     export class Slot288SingleWinLineAction implements ILineIcons {
 *       private readonly expandedIcons = inject(Slot288ExpandedIconsHolder);
 *
 *       startAnimationOnIcon(reel: number, line: number, _animation: string, common: AbstractAction) {
 *         const expanded = this.expandedIcons.find(reel, line);
 *         return expanded ? new SequenceInterval([common, expanded.playAction()]) : common;
 *       }
 *     }
 */
export interface ILineIcons {
  /** The index of the engine on whose lines the whole win is drawn, for a machine with an engine for each cell. */
  readonly engineIndex?: number;
  /** `common` starts the animation on the engine's own icon. The next step follows when the action is done. */
  startAnimationOnIcon?(reel: number, line: number, animation: string, common: AbstractAction): AbstractAction;
  stopAnimationOnIcon?(reel: number, line: number, animation: string, common: AbstractAction): AbstractAction;
}
export const ILineIcons = service<ILineIcons>('ILineIcons');
