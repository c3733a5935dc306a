import { Handle } from '#core/tasks/Handle';

/** The music of a stage. */
export interface IBackgroundSound {
  /** The volume, from 0 to 1. */
  musicVolume: number;
  /** Does nothing once its stage has ended: a popup that muted the music may end after the stage. */
  playMusic(): void;
  stopMusic(): void;
}

/** Applies a change to a sound for the first caller, and undoes it when the last caller has released it. */
function counted(change: (sound: IBackgroundSound) => () => void) {
  const holds = new WeakMap<IBackgroundSound, { count: number; readonly changeBack: () => void }>();
  return (sound: IBackgroundSound) => {
    const hold = holds.get(sound) ?? { count: 0, changeBack: change(sound) };
    holds.set(sound, hold);
    hold.count++;
    return () => {
      hold.count--;
      if (hold.count > 0) return;
      holds.delete(sound);
      hold.changeBack();
    };
  };
}

const silence = counted((sound) => {
  sound.stopMusic();
  return () => sound.playMusic();
});
const lower = counted((sound) => {
  const { musicVolume } = sound;
  sound.musicVolume = 0.3 * musicVolume;
  return () => (sound.musicVolume = musicVolume);
});

/** The music is off until this, and every other disabler of the same sound, is disposed. */
export class BackgroundSoundDisabler extends Handle {
  constructor(sound: IBackgroundSound | undefined) {
    super(sound && silence(sound));
  }
}

/** The music is quieter until this is disposed. */
export class BackgroundSoundDecrease extends Handle {
  constructor(sound: IBackgroundSound | undefined) {
    super(sound && lower(sound));
  }
}
