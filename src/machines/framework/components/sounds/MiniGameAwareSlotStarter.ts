import { SlotStartSoundComponent } from '../../wins/sounds/startSounds';

/** Stays silent when the machine opens in a mini-game. */
export class MiniGameAwareSlotStarter extends SlotStartSoundComponent {
  override slotStarted() {
    const last = this.machineEnvironment.responseWrapper.gameResponse.lastSpinResult;
    if (!last?.scatter || last.scatterType !== 'MINI_GAME') super.slotStarted();
  }
}
