import type { SpinResponse } from '../../core/answers/SpinResponse';
import { iconsOnReels } from '../presentation/winCells';
import { WinMessageComponent } from '../spins/WinMessageComponent';
import { MYSTERY_FINAL_ICON, MYSTERY_STICKY_ICON } from './MysteryStickyWildsComponent';

/** Holds the messages of a spin back while a mystery icon or a jackpot has yet to show what it brings. */
export class MysteryWinMessageSender extends WinMessageComponent {
  protected override sendDecelerateMessage() {
    if (!iconsOnReels(this.currentResponse.viewReels, [MYSTERY_FINAL_ICON, MYSTERY_STICKY_ICON]).length) {
      super.sendDecelerateMessage();
    }
  }

  protected override isSilent({ progressiveStates }: SpinResponse) {
    return !!progressiveStates?.some(({ checkpoints }) => checkpoints?.length);
  }
}
