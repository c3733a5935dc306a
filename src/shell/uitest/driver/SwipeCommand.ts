import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { TouchPanel } from '#engine/input/TouchPanel';

export type SwipeTarget = Readonly<Record<'bottom' | 'top' | 'left' | 'right', IPoint>>;

const STEP_TIME = 20;
const ways = new Map<string, [from: keyof SwipeTarget, to: keyof SwipeTarget]>([
  ['BottomToUp', ['bottom', 'top']],
  ['LeftToRight', ['left', 'right']],
  ['RightToLeft', ['right', 'left']],
  ['UpToBottom', ['top', 'bottom']],
]);

/** One quick stroke across a target, whose points are pixels of the canvas. */
export class SwipeCommand {
  constructor(
    private readonly touchPanel: TouchPanel,
    private readonly direction: string,
    private readonly target: SwipeTarget,
  ) {}

  /** Returns after the touch down; move and lift follow. */
  execute() {
    const [start, end] = ways.get(this.direction)?.map((side) => this.target[side]) ?? [];
    if (!start || !end) return;
    this.touchPanel.doDown(start);
    setTimeout(() => {
      this.touchPanel.doMove(end);
      setTimeout(() => this.touchPanel.doUp(end), STEP_TIME);
    }, STEP_TIME);
  }
}
