import { service } from '#core/di/service';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IAnticipationSounds } from './anticipationSounds';

/** The sounds of one kind of spin. A machine may lack any of them. */
export interface IReelsSoundModel {
  getStartSpinSound(): SoundPlayer | undefined;
  getStopReelSound(): SoundPlayer | undefined;
  getWinSound(): SoundPlayer | undefined;
  getAnticipatorSound(reel: number, group: number): SoundPlayer | undefined;
}

/** The names under which `ISoundModelProvider` is registered. */
export const ReelSoundModelType = { REGULAR: 'RegularSounds', FREE_SPINS: 'FreeSpinsSounds' } as const;

export interface ISoundModelProvider {
  getSoundModel(): IReelsSoundModel;
}
export const ISoundModelProvider = service<ISoundModelProvider>('ISoundModelProvider');

/** Takes its sounds from the machine's sounds scene. */
export class ReelsSoundModel implements IReelsSoundModel {
  private readonly spinSounds: readonly SoundPlayer[];
  private readonly anticipatorSounds: readonly (SoundPlayer | undefined)[];
  private turn = 0;

  constructor(
    private readonly scene: ContainerNode,
    spinSoundNames: readonly string[],
    anticipationSounds: IAnticipationSounds,
  ) {
    this.spinSounds = spinSoundNames.flatMap((name) => this.find(name) ?? []);
    this.anticipatorSounds = anticipationSounds.getSounds();
  }

  /** The spin sounds take turns, but one that still plays keeps its turn. */
  getStartSpinSound() {
    const { spinSounds } = this;
    return spinSounds.find(({ isPlaying }) => isPlaying) ?? spinSounds[this.turn++ % spinSounds.length];
  }

  getStopReelSound() {
    return this.find('reel_stop');
  }

  getWinSound() {
    return this.find('win');
  }

  getAnticipatorSound(reel: number, _group: number) {
    return this.anticipatorSounds[reel];
  }

  private find(name: string) {
    return this.scene.findById(name)?.extractSound();
  }
}
