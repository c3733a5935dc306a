import { inject } from '#core/di/inject';
import type { Service } from '#core/di/service';
import { featureGate, type GateSettings } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import {
  IMemoryBoardGameButtonSource,
  IPalaceButtonSource,
  IPetButtonSource,
  IQuestCenterButtonSource,
  ITeamRaceButtonSource,
  IVurevidButtonSource,
} from '../../common/bottomPanel/buttonSources';

/** Opens while the feature is there and switched on. */
const buttonGate = (source: Service<object>, settings: GateSettings) =>
  class extends featureGate(settings) {
    private readonly hasSource = !!inject.optional(source);

    protected override isOpen() {
      return this.hasSource;
    }
  };

export class MemoryBoardGameButtonGate extends buttonGate(IMemoryBoardGameButtonSource, {
  any: [FeatureType.RozudevOzederizSetMatchFeature, FeatureType.XmasSetMatchFeature],
  maintenance: [FeatureType.BoardGameMaintenance],
}) {}
export class PalaceButtonGate extends buttonGate(IPalaceButtonSource, { all: [FeatureType.Palace] }) {}
export class PetButtonGate extends buttonGate(IPetButtonSource, { all: [FeatureType.PetFeature] }) {}
export class TeamRaceButtonGate extends buttonGate(ITeamRaceButtonSource, {
  all: [FeatureType.ZuviZezoravavMain],
  maintenance: [FeatureType.ZuviZezoravavMaintenance],
}) {}
export class VurevidButtonGate extends buttonGate(IVurevidButtonSource, { all: [FeatureType.Vurevid] }) {}
export class QuestCenterButtonGate extends buttonGate(IQuestCenterButtonSource, {
  all: [FeatureType.QuestCenterMainFeature],
  maintenance: [FeatureType.Challenges2Maintenance],
}) {}
