import { inject } from '#core/di/inject';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { CancelTouchEvent, type Event, LongTouchEvent } from '#engine/nodes/events';
import { RoomName } from '../../stages/params/RoomName';
import { ui } from '../../ui/controls/ui';
import { CurrentRoomObservationService } from '../rooms/CurrentRoomObservationService';
import { IconOverlay } from './IconOverlay';
import { tallSlotIcon } from './Icons.scene';
import { LobbySlotIconBase } from './LobbySlotIconBase';
import { TallMachineCardUiControl } from './machineCards';
import { GameIconLocation } from './SlotModel';

/** An icon as high as two rows. */
export class TallSlotIcon extends ui(LobbySlotIconBase, tallSlotIcon) {
  protected readonly card = TallMachineCardUiControl;
  private readonly rooms = inject(CurrentRoomObservationService);
  private loadingPlace = this.nodes.slotInProgress;

  override initializeComponents() {
    super.initializeComponents();
    this.nodes.iconBtn.touchEvent.add(this.onTouchEvent, this);
  }

  onTouchEvent(node: AbstractNode, event: Event) {
    const machine = this.model?.machine;
    if (!(event instanceof LongTouchEvent) || !machine) return undefined;
    // Otherwise the press would end as a click.
    node.processEvent(new CancelTouchEvent(event.touch));
    if (!machine.longClickAction) this.log.warn(`LongClickAction == null for slotId: ${machine.machineId}`);
    return machine.longClickAction?.(machine.machineId, GameIconLocation.Page);
  }

  override overlayAdded(overlay: IconOverlay) {
    if (overlay === IconOverlay.Loading) {
      const { slotInProgress, slotInProgressTall } = this.nodes;
      this.loadingPlace = this.rooms.currentRoom === RoomName.Lobby ? slotInProgress : slotInProgressTall;
    }
    super.overlayAdded(overlay);
  }

  protected override placeOf(overlay: IconOverlay) {
    return overlay === IconOverlay.Loading ? this.loadingPlace : super.placeOf(overlay);
  }
}
