import { SlotStopAction } from '../../../framework/reels/stop/SlotStopAction';

/** Stops the reels of a scatter answer. Once the scatters have won, no further reel is anticipated for them. */
export class BaseSlot134SlotStopAction extends SlotStopAction {
  protected override isGroupPromising(group: number, reel: number) {
    return (
      this.getAnticipatorCounter(reel, group) < this.getMinIconsForWin(group) && super.isGroupPromising(group, reel)
    );
  }
}
