import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';

export class HighLimitRoomGate extends featureGate({
  all: [FeatureType.HighLimitRoomEnabled],
  maintenance: [FeatureType.HighLimitRoomMaintenance],
}) {}
