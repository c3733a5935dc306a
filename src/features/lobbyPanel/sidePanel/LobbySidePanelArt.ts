import { inject } from '#core/di/inject';
import { int } from '#core/records/fields';
import { featureArt, table, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type { ILobbySidePanelGate } from '../../common/lobbyPanel/sidePanelGuests';

export const LobbySidePanelTabButtonKeys = {
  GOLDEN_ROOM_KEY: 'goldenRoom',
  VIP_BOX_KEY: 'vipBox',
  BOOST_MODE_KEY: 'boostMode',
  VIDEO_WHEEL_KEY: 'videoWheel',
} as const;

export class LobbySidePanelIconConfig {
  key = '';
  priorityInt = int();
  description = '';
  availableLevel = int();
}
export class RecommendedSlotDto {
  constructor(public machineId = int()) {}
}

export class LobbySidePanelArt extends featureArt(
  { key: DynamicAssetKey.LobbySidePanel },
  {
    getDynamicConfigAsync: table('Config_Icons', LobbySidePanelIconConfig),
    getIconsAsync: texts('Art_Icons'),
    getVezavAsync: table('Config_RecommendedMachines', RecommendedSlotDto),
  },
) {}

export class LobbySidePanelGate implements ILobbySidePanelGate {
  private readonly features = inject(IFeaturesChecker);

  get isEnabled() {
    return this.features.isEnabled(FeatureType.LobbySidePanel);
  }
}
