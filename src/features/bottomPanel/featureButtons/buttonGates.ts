import { inject } from '#core/di/inject';
import type { Service } from '#core/di/service';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate, type GateSettings } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IGameSettings } from '#framework/services/settings/GameSettings';
import {
  IMemoryBoardGameButtonSource,
  IPalaceButtonSource,
  IPetButtonSource,
  IQuestCenterButtonSource,
  ITeamRaceButtonSource,
  IVurevidButtonSource,
} from '../../common/bottomPanel/buttonSources';

const art = (...neededRemoteAssets: RemoteAssetsType[]) =>
  class extends AssetsCheckerBase {
    readonly neededRemoteAssets = neededRemoteAssets;
  };
class PalaceButtonArt extends art(RemoteAssetsType.Palace) {}
class PetButtonArt extends art(RemoteAssetsType.BorinPet) {}
class TeamRaceButtonArt extends art(RemoteAssetsType.ZuviZezoravav) {}
class VurevidButtonArt extends art(RemoteAssetsType.Vurevid) {}
class QuestCenterButtonArt extends art(RemoteAssetsType.QuestCenter) {}
export const buttonArt = [PalaceButtonArt, PetButtonArt, TeamRaceButtonArt, VurevidButtonArt, QuestCenterButtonArt];

/** Opens while the feature is there and switched on. The button looks busy until the feature's own art has arrived. */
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
export class PalaceButtonGate extends buttonGate(IPalaceButtonSource, {
  all: [FeatureType.Palace],
  assets: PalaceButtonArt,
}) {}
export class PetButtonGate extends buttonGate(IPetButtonSource, {
  all: [FeatureType.PetFeature],
  assets: PetButtonArt,
}) {}
export class TeamRaceButtonGate extends buttonGate(ITeamRaceButtonSource, {
  all: [FeatureType.ZuviZezoravavMain],
  maintenance: [FeatureType.ZuviZezoravavMaintenance],
  assets: TeamRaceButtonArt,
}) {}
export class VurevidButtonGate extends buttonGate(IVurevidButtonSource, {
  all: [FeatureType.Vurevid],
  assets: VurevidButtonArt,
}) {}
export class QuestCenterButtonGate extends buttonGate(IQuestCenterButtonSource, {
  all: [FeatureType.QuestCenterMainFeature],
  maintenance: [FeatureType.Challenges2Maintenance],
  assets: QuestCenterButtonArt,
}) {}
/** The button is there before the level that opens the Quest Center, and tells of it. */
export class QuestCenterIconGate extends buttonGate(IQuestCenterButtonSource, {}) {
  private readonly settings = inject(IGameSettings);
  private readonly session = inject(IGameSession);

  protected override isOpen() {
    const { featuresChecker: features, session, settings } = this;
    // The older page of the quests has a button of its own.
    const isExpected =
      session.currentLevel < settings.challenges2OpenLevel && !features.isEnabled(FeatureType.Challenges2LobbyIcon);
    return super.isOpen() && (isExpected || features.isEnabled(FeatureType.QuestCenterMainFeature));
  }
}
