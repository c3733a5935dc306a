import { Reporter } from '#framework/services/eventstream/reporters/reporter';
import { Event } from '#net/eventstream/Event';
import type { VipCenterItemModelBase } from './data/vipCenterItems';
import { VipCenterGroupType, VipCenterOpenSource } from './VipCenterOpenParams';

export class VipCenterEventStream extends Reporter {
  vipCenterOpened(openSource: VipCenterOpenSource, groupType: VipCenterGroupType) {
    this.eventStream.write(
      new Event('vip_center_opened', [
        ['source', VipCenterOpenSource[openSource]],
        ['tab', VipCenterGroupType[groupType]],
      ]),
    );
  }

  vipCenterItemViewed({ inAppId, title }: VipCenterItemModelBase, position: number) {
    this.eventStream.write(
      new Event('vip_center_item_viewed', [
        ['in_app_id', inAppId],
        ['title', title],
        ['position', position],
      ]),
    );
  }

  vipCenterSwitchGroup(groupType: VipCenterGroupType) {
    this.eventStream.write(new Event('vip_center_switch_group', [['tab', VipCenterGroupType[groupType]]]));
  }
}
export { VipCenterEventStream as IVipCenterEventStream };
