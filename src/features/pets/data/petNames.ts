import { inject } from '#core/di/inject';
import { list } from '#core/records/fields';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';
import { PetAssetName } from './petEnums';
import { PetClaimedMilestoneInfoModel } from './petModels';

/** The version that the last answer of the club has named. Milestones and pass belong to it. */
export class PetVersionProvider {
  petVersion: string | undefined;
}
export { PetVersionProvider as IPetVersionProvider };

export class PetFeatureNameProvider {
  private readonly versions = inject(PetVersionProvider);

  getVersion(): string {
    return this.versions.petVersion ?? '';
  }

  /** The name of the milestones. */
  getFeatureName(): string {
    return `PET${this.getVersion()}`;
  }
}
export { PetFeatureNameProvider as IFeatureNameReader };

/** The promotions that are played on the pet's page. */
export class PetPromoNameReader {
  getPromoPrizeNookName() {
    return 'PetPrizeNook';
  }

  getPromoExtraMilestoneName() {
    return 'PetExtraMilestone';
  }

  getPromoWheelName() {
    return 'PetPromoWheel';
  }
}
export { PetPromoNameReader as IPetPromoNameReader };

export class PetAssetNameReader {
  private readonly featuresChecker = inject(IFeaturesChecker);

  /** The release whose art is shown where the server names none. */
  getAssetsName(): string {
    return PetAssetName[
      this.featuresChecker.isEnabled(FeatureType.PetDragonGirl) ? PetAssetName.PetGirl : PetAssetName.Pet
    ];
  }
}

/** What the pets keep on the device. */
export class PetLocalStorage {
  private static readonly IDLE_MODE_SHOWN = 'PetIdleModeFirstTimeShown';
  private readonly keyValueStorage = inject(IVarnicaKeyValueStorage);

  setFirstTimeIdleModeShown() {
    const key = PetLocalStorage.IDLE_MODE_SHOWN;
    if (!this.keyValueStorage.contains(key)) this.keyValueStorage.put(key, true);
  }

  isFirstTimeIdleModeShown(): boolean {
    return this.keyValueStorage.get(Boolean, PetLocalStorage.IDLE_MODE_SHOWN, false);
  }
}
export { PetLocalStorage as IPetLocalStorage };

/** Keeps what the player has claimed at the milestones of the level. */
export class PetMilestoneUserSettingsManager {
  private static readonly KEY = 'PetClaimedMilestones';
  private readonly settings = inject(IUserSettingProvider);

  saveClaimedMilestonesInfo(infos: readonly PetClaimedMilestoneInfoModel[]) {
    this.settings.put(PetMilestoneUserSettingsManager.KEY, infos);
  }

  getClaimedMilestonesInfo(): readonly PetClaimedMilestoneInfoModel[] {
    return this.settings.get(list.of(PetClaimedMilestoneInfoModel), PetMilestoneUserSettingsManager.KEY) ?? [];
  }
}
export { PetMilestoneUserSettingsManager as IPetMilestoneUserSettingsManager };
