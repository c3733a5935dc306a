import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IReelsSoundModel } from '../../reels/sounds/ReelsSoundModel';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import { AnimationLinesData, AnimationLinesDataItem } from '../presentation/animationData';
import { type BlinkConfig, blinkLines } from '../presentation/blinkActions';
import { iconAtPosition, payLinesOf, winningPositions, withSound } from '../presentation/winCells';
import { ActionPlans } from './ActionPlans';
import { BaseActionPlanBuilder } from './BaseActionPlanBuilder';

/** A winning cell: its position, reel and line, and the icon that is drawn there. */
export class Slot57IconInfo {
  constructor(
    readonly index: number,
    readonly reelId: number,
    readonly lineId: number,
    readonly drawId: number,
  ) {}
}

/** In free spins only the lines blink, and the next spin waits for the end of the win sound. */
export class FreeSpinsLinesActionPlanBuilder extends BaseActionPlanBuilder {
  /** The machine pays in ways, not in lines. */
  protected isNWays = false;

  override buildFreeSpinsLineAnimation(
    winLines: readonly WinLine[],
    viewReels: ReelIcons,
    config: BlinkConfig,
    sounds: IReelsSoundModel,
  ): AbstractAction {
    if (!winLines.length) return ActionPlans.delay(config.noWinDelay);
    const data = this.isNWays
      ? this.createAnimationAllLinesData(winLines, viewReels)
      : new AnimationLinesData([new AnimationLinesDataItem(payLinesOf(winLines, this.lineModel))]);
    return this.freeSpinLineAnimation(
      this.lineRenderer,
      data,
      this.animationName,
      config.blinkDuration,
      config.blinkIterations,
      sounds,
    );
  }

  freeSpinLineAnimation(
    lineRenderer: ILinesRenderer,
    data: AnimationLinesData,
    _animationName: string,
    blinkDuration: number,
    blinkCount: number,
    sounds: IReelsSoundModel,
  ): AbstractAction {
    const lines = data.getItem(0)?.linesBatch;
    if (!lines?.length) return new EmptyIntervalAction();
    return new ParallelInterval([
      blinkLines(lineRenderer, lines, blinkDuration, blinkCount),
      this.getSoundAction(sounds),
    ]);
  }

  getSoundAction(sounds: IReelsSoundModel): AbstractAction {
    const sound = sounds.getWinSound();
    return withSound(sound, new WaitForSoundAction(sound));
  }

  createIconInfo(winLines: readonly WinLine[], viewReels: ReelIcons): Map<number, Slot57IconInfo> {
    return new Map(
      winningPositions(winLines).map((position) => {
        const { reel, line, drawableIndex } = iconAtPosition(viewReels, position);
        return [position, new Slot57IconInfo(position, reel, line, drawableIndex)];
      }),
    );
  }

  /** The dearest icon that wins, which is the one with the smallest id; -1 when only wilds do. */
  getMaxIconId(winLines: readonly WinLine[], viewReels: ReelIcons): number {
    const { wildIcons } = this;
    const icons = [...this.createIconInfo(winLines, viewReels).values()].map(({ drawId }) => drawId);
    const paying = icons.filter((icon) => !wildIcons.includes(icon));
    return paying.length ? Math.min(...paying) : -1;
  }
}

/** A sound that somebody else stops raises no signal, and a loop has no end: neither may hold the machine. */
class WaitForSoundAction extends AbstractIntervalAction {
  constructor(private readonly sound: SoundPlayer | undefined) {
    super();
  }

  protected override update() {
    return !this.sound?.isPlaying || this.sound.loop;
  }
}
