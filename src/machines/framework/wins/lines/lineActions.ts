import { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import type { ColoringLine } from './ColoringLine';
import type { ILinesRenderer } from './ILinesRenderer';

export class ClearLinesAction extends FuncIntervalAction {
  constructor(linesRenderer: ILinesRenderer | undefined) {
    super(() => linesRenderer?.drawableLines.splice(0));
  }
}

/** Lines whose turn is skipped are not added. */
export class AddLinesAction extends FuncIntervalAction {
  constructor(linesRenderer: ILinesRenderer, lines: readonly ColoringLine[]) {
    super(() => linesRenderer.drawableLines.push(...lines), false);
  }
}

/** The share of a blink that the lines take to come, and to go. */
const fade = 0.15;
/** Between two blinks a line stays faintly seen, so that the eye keeps it. */
const faintest = 0.25;

/** Has the lines of the renderer come and go, `count` times. They are fully seen afterwards. */
export class LineBlinkAction extends AbstractIntervalAction {
  constructor(
    private readonly linesRenderer: ILinesRenderer,
    private readonly blinkDuration: number,
    count: number,
  ) {
    super(blinkDuration * count);
  }

  protected override update(): boolean {
    const { elapsed } = this;
    if (elapsed >= this.durationInMilliseconds) return true;
    const share = (elapsed % this.blinkDuration) / this.blinkDuration;
    this.linesRenderer.linesOpacity = Math.min(1, faintest + Math.min(share, 1 - share) / fade);
    return false;
  }

  protected override onEnd() {
    this.linesRenderer.linesOpacity = 1;
  }
}
