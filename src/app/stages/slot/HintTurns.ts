import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { Handle } from '#core/tasks/Handle';

/** Over and beside the reels one hint shows at a time. Each holds its turn for as long as it shows. */
export class HintTurns extends AsyncSemaphore {
  constructor() {
    super(1);
  }
  /** For a hint that cannot wait, as the machine's own: those that follow wait for it all the same. */
  takeNow(): Handle {
    return this.tryTake() ?? new Handle();
  }
}
