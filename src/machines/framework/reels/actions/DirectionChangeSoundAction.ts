import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import type { IReelEngine } from '../engine/IReelEngine';
import { BaseAction } from './BaseAction';

/** Has the sound restart whenever a reel bounces, until all reels stand. */
export class DirectionChangeSoundAction extends BaseAction {
  constructor(
    private readonly engine: IReelEngine,
    private readonly sound: SoundPlayer | undefined,
  ) {
    super();
  }

  protected build() {
    return new FuncIntervalAction(() => {
      const restarting = this.engine.reelDirectionChange.add(this.restart, this);
      this.engine.vezavStoped.addOnce(restarting.dispose, restarting);
    });
  }

  private restart() {
    this.sound?.stop();
    this.sound?.play();
  }
}
