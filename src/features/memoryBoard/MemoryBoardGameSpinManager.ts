import { listens, on } from '#core/bus/handles';
import { Signal } from '#core/signals/Signal';
import { SpinResponseEvent } from '#machines/framework/core/messages/slotMessages';
import type { IMemoryBoardGameSpinManager } from './memoryBoardServices';

class MemoryBoardGameSettings {
  readonly forceOpenSpinsCount = 5;
  readonly fakeSpinAnimation = 2;
}

export class MemoryBoardGameSpinManager implements IMemoryBoardGameSpinManager {
  readonly forceOpen = new Signal();
  readonly showFakeAnim = new Signal();
  readonly listening = listens(this, on(SpinResponseEvent, this.countSpin));
  private readonly settings = new MemoryBoardGameSettings();
  private spins = 0;

  async initializeAsync() {
    this.spins = 0;
  }

  private countSpin() {
    this.spins++;
    if (this.spins % this.settings.fakeSpinAnimation === 0) this.showFakeAnim.emit();
    if (this.spins % this.settings.forceOpenSpinsCount === 0) this.forceOpen.emit();
  }
}
