import { inject } from '#core/di/inject';
import { ui } from '../../ui/controls/ui';
import { SlotClickSource, SlotClickSourceService } from '../SlotClickSourceService';
import { gameLoadingIcon } from './Icons.scene';
import { LobbySlotIconBase } from './LobbySlotIconBase';
import { MachineCardUiControl } from './machineCards';

/** The icon of a machine on a page or in a contest. */
export class GameLoadingIcon extends ui(LobbySlotIconBase, gameLoadingIcon) {
  /** Differs for the tiles of the last played and the recommended machine. */
  clickSource = SlotClickSource.Default;
  protected readonly card = MachineCardUiControl;
  private readonly clickSources = inject(SlotClickSourceService);

  override onIconClick() {
    this.clickSources.slotClickSource = this.clickSource;
    return super.onIconClick();
  }
}
