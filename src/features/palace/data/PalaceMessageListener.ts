import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { PalaceItemReceivedDto } from '#framework/api/palace/palaceRecords';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { PalaceItemReceivedEvent } from './palaceMessages';
import { PalaceAutoOpenData } from './palaceModels';
import { IPalaceService } from './PalaceService';

/** Hears what the player wins for the palace beside the reels. */
export class PalaceMessageListener extends MessageListenerBase {
  private readonly palaceService = inject(IPalaceService);
  private readonly eventAggregator = inject(IEventAggregator);
  protected readonly onSubscribe = pushes({ [PalaceItemReceivedDto.KEY]: [PalaceItemReceivedDto, this.onReceived] });

  private async onReceived(item: PalaceItemReceivedDto) {
    // The push may be an old one, which is told again after a new start.
    if (await this.palaceService.isItemWaitingAsync(item)) {
      this.eventAggregator.sendMessage(new PalaceItemReceivedEvent(PalaceAutoOpenData.of(item)));
    }
  }
}
