import { list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';

export class GoddessWheelStatus {
  /** In milliseconds. At 0 the wheel can be spun. */
  timeToNextSpin = 0;
}

/** A wedge of the outer ring stands for a group of prizes. */
export class GoddessWheelOuterWedge {
  id = 0;
  groupType = '';
}
/** The inner ring shows the wedges of the group that the outer one has drawn. */
export class GoddessWheelInnerWedge extends GoddessWheelOuterWedge {
  bundleId = 0;
}
export class GoddessWheelConfiguration {
  outerWedges = list(GoddessWheelOuterWedge, []);
  innerWedges = list(GoddessWheelInnerWedge, []);
}

export class GoddessWheelSpinResult {
  outerWedgeId = 0;
  innerWedgeId = 0;
  rewards = list(SkuReward, []);
}

export class GoddessWheelApi extends restApi('GoddessWheel', {
  getStatusAsync: get('status', GoddessWheelStatus),
  getWheelConfigurationAsync: get('wheel-configuration', GoddessWheelConfiguration),
  snipAsync: post('spin', GoddessWheelSpinResult, (requestGUID: string) => ({ requestGUID })),
}) {}
