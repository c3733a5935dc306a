import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import type { IPalaceBuildStage } from '../building/PalaceItemBuildFlow';
import { PalaceLeavesFlight } from '../building/PalaceLeavesFlight';
import { IPalaceDynamicAssetsProvider } from '../data/PalaceDynamicAssetsProvider';
import { PalaceRoomItemPurchasedInternal } from '../data/palaceMessages';
import type { SpecialItemReceivedOpenData } from '../data/palaceModels';
import { IPalaceRoomsRepository } from '../data/PalaceRoomsRepository';
import { IPalaceService } from '../data/PalaceService';
import { PalaceRoomItemType, PalaceScrollSource } from '../data/palaceTypes';
import { PalaceSpecialItemPopupController } from './PalaceSpecialItemPopupController';

/** Shows an item or a trophy that was won beside the reels, and puts it up in its room. */
export class PalaceItemReceivingFlow {
  private readonly palaceService = inject(IPalaceService);
  private readonly roomsRepository = inject(IPalaceRoomsRepository);
  private readonly controllers = inject(IControllerFactory);
  private readonly events = inject(IEventAggregator);
  private readonly balance = inject(IBalanceController);
  private readonly createAssets = inject.factory(IPalaceDynamicAssetsProvider);
  private readonly leavesFlight = new PalaceLeavesFlight();

  constructor(
    private readonly stage: Pick<IPalaceBuildStage, 'context' | 'building' | 'leavesBar'>,
    private readonly token: CancellationToken,
  ) {}

  async receiveItemAsync(item: SpecialItemReceivedOpenData, isTrophy: boolean) {
    const { itemRoomId: roomId, specialItemId, claimBonusId, leavesValue } = item;
    const { token } = this;
    const { building, context } = this.stage;
    const level = this.roomsRepository.getLevelByRoomId(roomId);
    await building.scrollToLevelAsync(level, PalaceScrollSource.TargetNavigationScroll);
    const picture = await this.pictureOfAsync(item, isTrophy);
    await this.controllers
      .createEx(PalaceSpecialItemPopupController, item, picture)
      .withContext(context)
      .runAsync(token);
    using _ = this.stage.leavesBar.holdLeaves();
    // The coins that the leaves win join the balance when they are told.
    using _coins = this.balance.holdBalance();
    await this.palaceService.putUpItemAsync(claimBonusId);
    const itemType = isTrophy ? PalaceRoomItemType.Trophy : PalaceRoomItemType.Special;
    await this.events.sendMessageAsync(new PalaceRoomItemPurchasedInternal(roomId, specialItemId, itemType));
    const from = building.getItemCenter(roomId, specialItemId);
    if (from) await this.leavesFlight.flyAsync(leavesValue, from, token);
  }

  private async pictureOfAsync(item: SpecialItemReceivedOpenData, isTrophy: boolean) {
    const assets = this.createAssets();
    try {
      return await assets.getWonItemPictureAsync(item, isTrophy, this.token);
    } finally {
      assets.dispose();
    }
  }
}
