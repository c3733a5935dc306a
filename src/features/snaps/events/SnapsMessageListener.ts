import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { json, record } from '#core/records/fields';
import { SnapsMilestoneRewardDto, SnapsTrailInfoBaseDto } from '#framework/api/snaps/snapsRecords';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { ISnapsService } from '../data/SnapsService';
import {
  SnapsMilestoneReachedEvent,
  SnapsSpecialMilestoneAppearedEvent,
  SnapsSpecialMilestoneExpiredEvent,
  SnapsSpecialMilestoneReachedEvent,
} from './snapsMessages';

class MilestoneReachedDto {
  speedId = 0;
  progress = 0;
}
class SpecialMilestoneDto {
  trailInfo = record(SnapsTrailInfoBaseDto);
  progress = 0;
}
class SpecialMilestoneReachedDto extends SpecialMilestoneDto {
  itemReward = record(SnapsMilestoneRewardDto);
}

/** Turns the server's pushes into messages with the feature's models. */
export class SnapsMessageListener extends MessageListenerBase {
  protected readonly onSubscribe = pushes({
    'Snaps.MilestoneReached': [MilestoneReachedDto, this.tellMilestone],
    'Snaps.SpecialMilestoneAppeared': [json.any, this.tellAppearance],
    'Snaps.SpecialMilestoneExpired': [SpecialMilestoneDto, this.tellExpiry],
    'Snaps.SpecialMilestoneReached': [SpecialMilestoneReachedDto, this.tellSpecialMilestone],
  });
  private readonly service = inject(ISnapsService);
  private readonly events = inject(IEventAggregator);

  private tellMilestone({ speedId, progress }: MilestoneReachedDto) {
    this.events.sendMessage(new SnapsMilestoneReachedEvent(speedId, progress));
  }

  private tellAppearance() {
    this.events.sendMessage(new SnapsSpecialMilestoneAppearedEvent());
  }

  private async tellExpiry({ trailInfo: nextTrailInfo, progress }: SpecialMilestoneDto) {
    const { trailInfo } = await this.service.createSnapsPickInfoAsync({ nextTrailInfo });
    if (trailInfo) this.events.sendMessage(new SnapsSpecialMilestoneExpiredEvent(trailInfo, progress));
  }

  private async tellSpecialMilestone({ trailInfo: nextTrailInfo, progress, itemReward }: SpecialMilestoneReachedDto) {
    const { trailInfo, milestoneReward } = await this.service.createSnapsPickInfoAsync({ itemReward, nextTrailInfo });
    if (trailInfo && milestoneReward) {
      this.events.sendMessage(new SnapsSpecialMilestoneReachedEvent(trailInfo, progress, milestoneReward));
    }
  }
}
