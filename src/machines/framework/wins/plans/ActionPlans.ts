import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { type ISoundPlayer, PlaySoundAction, StopSoundAction } from '#engine/scene/actions/soundActions';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { IReelsSoundModel } from '../../reels/sounds/ReelsSoundModel';
import type { AnimationLinesData } from '../presentation/animationData';
import type { LinesWin } from '../presentation/blinkActions';
import { SingleWinLineAction } from '../presentation/singleLineActions';
import { withSound } from '../presentation/winCells';

// The steps of which action plans are made.

export class ActionPlans {
  static delay(milliseconds: number): AbstractAction {
    return new DelayAction(milliseconds);
  }
}

export class ActionPlansSounds {
  static play(sound: ISoundPlayer | undefined): AbstractAction {
    return new PlaySoundAction(sound);
  }

  static stop(sound: ISoundPlayer | undefined): AbstractAction {
    return new StopSoundAction(sound);
  }

  /** For the length of each item's turn, the sound of its paying icon or else the win sound. */
  static startLineSound(
    engine: IReelEngine,
    data: AnimationLinesData,
    blinkDuration: number,
    blinkCount: number,
    sounds: IReelsSoundModel,
    wildIcons: readonly number[],
  ): AbstractAction {
    return new SequenceInterval(
      [...data].map(({ iconsBatch }) => {
        const paying = iconsBatch.find(({ drawableIndex }) => !wildIcons.includes(drawableIndex)) ?? iconsBatch[0];
        const sound = paying && engine.iconModel.getIconSound(paying.drawableIndex);
        return withSound(sound ?? sounds.getWinSound(), new DelayAction(blinkDuration * blinkCount));
      }),
    );
  }
}

export class ActionPlansLine {
  /** The items take turns. */
  static startLineAnimations(win: LinesWin, data: AnimationLinesData): AbstractAction {
    return new SequenceInterval([...data].map((item) => new SingleWinLineAction(win, item)));
  }
}
