import { inject } from '#core/di/inject';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { SlotState } from '../../core/game/SlotStateProvider';
import { ITouchAreaProvider } from '../../screen/touch/TouchAreaHolder';
import { switchSound } from './switchSound';

/** Plays a sound when the machine has opened. */
export class SlotStartSoundComponent extends SlotComponentBase {
  constructor(private readonly startSoundName = 'slot_start') {
    super();
  }

  slotStarted() {
    this.onSlotStarted();
  }

  protected onSlotStarted() {
    switchSound(this.machineEnvironment.soundsScene, this.startSoundName, true);
  }
}

/** Greets the player, unless the machine opens in the middle of a feature. */
export class WelcomeSoundComponent extends SlotStartSoundComponent {
  constructor(soundName = 'welcom_sound') {
    super(soundName);
  }

  protected override onSlotStarted() {
    if (this.machineEnvironment.slotState.getNextState() === SlotState.Regular) super.onSlotStarted();
  }
}

/** Plays a sound of the scene when the player touches the reels. */
export class SoundButtonComponent extends SlotComponentBase {
  private readonly touchAreaProvider = inject(ITouchAreaProvider);

  constructor(private readonly soundId = 'sound') {
    super();
  }

  slotStarted() {
    const play = () => switchSound(this.machineEnvironment.gameScene, this.soundId, true);
    this.touchAreaProvider.touchArea?.reelTouched.add(play, this);
  }
}
