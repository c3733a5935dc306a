import { Random } from '#core/Random';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { ExtraWinHelper } from '../extraWins/ExtraWinHelper';

const soundPattern = 'random_win_{0}';

/** Plays one of the machine's cheers when a spin has won more than it cost. */
export class RandomWinSoundComponent extends SlotComponentBase {
  private readonly soundChance = new Random();
  private winSounds: readonly AbstractNode[] = [];

  /** `isMultipler` says that the total bet is the bet times its multiplier, not times the lines. */
  constructor(protected readonly isMultipler = false) {
    super();
  }

  override subscribe() {
    this.winSounds = this.machineEnvironment.soundsScene.findAllByPattern(soundPattern, SoundNode);
    this.gameStateMachine.stop.paramedEntered.add(this.cheer, this);
  }

  /** An extra win has the sounds of its popup. */
  canRun(response: SpinResponse, _previous?: SpinResponse): boolean {
    return response.winAmount > this.thresholdOf(response) && !ExtraWinHelper.isAnyExtraWin(response.winType);
  }

  protected thresholdOf({ bet, betMultiplier, linesCount }: SpinResponse): number {
    return bet.value * (this.isMultipler ? betMultiplier.value : linesCount);
  }

  private cheer(response: SpinResponse, previous?: SpinResponse) {
    if (!this.winSounds.length || !this.canRun(response, previous)) return;
    this.winSounds[this.soundChance.nextInRange(0, this.winSounds.length)]!.extractSound()?.play();
  }
}

/** Stays silent while re-spins remain. */
export class TotalBetWinSoundComponent extends RandomWinSoundComponent {
  override canRun(response: SpinResponse, previous?: SpinResponse) {
    return super.canRun(response, previous) && response.reSpinCount === 0;
  }
}

export class DoubleBetWinSoundComponent extends TotalBetWinSoundComponent {
  protected override thresholdOf(response: SpinResponse) {
    return 2 * super.thresholdOf(response);
  }
}
