import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { RandomUtils } from '#engine/RandomUtils';
import { ISlotParams } from '../../core/config/ISlotParams';

/** With the direction -1 the new icon comes in at the front of the reel, with 1 at its end. */
export class ReelNudgedEvent {
  constructor(
    readonly reel: number,
    readonly direction: number,
  ) {}
}

abstract class ReelNudgeGenerator {
  protected abstract readonly icons: readonly number[];
  private readonly eventAggregator = inject(IEventAggregator);

  /** Returns the reel's icons after a nudge. */
  generate(icons: number[], reel: number): number[] {
    const direction = RandomUtils.randomElement([-1, 1])!;
    const icon = RandomUtils.randomElement(this.icons)!;
    const sending = this.eventAggregator.sendMessageAsync(new ReelNudgedEvent(reel, direction));
    runAndForget(sending, this, 'Could not tell of the nudge');
    return direction < 0 ? [icon, ...icons.slice(0, -1)] : [...icons.slice(1), icon];
  }
}

/** Nudges about every second time. */
export class RandomReelNudgeGenerator extends ReelNudgeGenerator {
  protected readonly icons = [6, 7, 8, 9, 10, 11, 12];

  override generate(icons: number[], reel: number) {
    return RandomUtils.next(0, 100) <= 50 ? icons : super.generate(icons, reel);
  }
}

const separatedWildIcon = 23;

/** Also replaces the wilds in the list that it is given. */
export class WildSeparatingReelNudgeGenerator extends ReelNudgeGenerator {
  protected readonly icons = [6, 7, 8, 9, 10, 11];
  private readonly slotParams = inject(ISlotParams);

  override generate(icons: number[], reel: number) {
    for (const [line, icon] of icons.entries()) {
      if (this.slotParams.wildIcons.some(({ iconIndex }) => iconIndex === icon)) icons[line] = separatedWildIcon;
    }
    return super.generate(icons, reel);
  }
}
