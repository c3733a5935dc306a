import { string } from '#core/records/fields';

/** The names under which the pets' pack holds its art, and the folders of the downloaded characters. */
export class PetDynamicAssetsNames {
  static readonly ART_TUTORIAL = 'Art_Tutorial';
  static readonly ART_WASH_ME_SUMMARY = 'Art_WashMeSummary';
  static readonly ART_FEATURE_SUMMARY = 'Art_FeatureSummary';
  static readonly ART_LOBBY_ICONS = 'Art_LobbyIcons';
  static readonly ART_WORLD_MAP = 'Art_WorldMap';
  static readonly ART_TOASTER_BACKGROUND = 'Art_ToasterBackground';
  static readonly ART_REWARD_POPUP_BACKGROUND = 'Art_RewardPopupBackground';
  static readonly ANIM_WALKTHROUGH_CHARACTER = 'Pet_WalkthroughCharacter';

  static toasterCharacterResource = (release: string) => `Pet/WashMeToaster${release}`;
  static washMeResource = (release: string) => `Pet/WashMe${release}`;
  static preloaderResource = (release: string) => `Pet/Preloader${release}`;
  static mainCharacterResource = (release: string, level: number) => `Pet/${release}${level}`;
  static walkthroughCharacterResource = (release: string) => `Pet/Walkthrough${release}`;
  static regularToasterCharacterResource = (release: string) => `Pet/RegularToaster${release}`;
}

export class PetLobbyAssetModel {
  lobbyIconBig = string();
  lobbyIconSmall = string();
}
export class PetBackgroundAssetModel {
  background = string();
  backgroundWithoutSweetPass = string();
}
export class PetWashMeSummaryAssetModel {
  washMeSummary = string();
}
export class PetFeatureSummaryAssetModel {
  featureSummary = string();
}
export class PetWorldMapAssetModel {
  map = string();
}
export class PetToasterBackgroundAssetModel {
  toasterBackground = string();
}

export class PetCommonConfigBase {
  /** The release of the pet's art. */
  releaseName = string();
}

/** Whether a player of that level may leave only after a feeding, while there are treats. */
export class PetForceFeedConfigAssetModel {
  constructor(
    public clubLevel = 0,
    public forceFeed = false,
  ) {}
}

export class PetTreatsLimitConfigAssetModel {
  clubLevel = 0;
  limit = 0;
}

export class PetWashMeSettingsDto {
  /** The ids of machines, with commas between them. */
  machinesWithoutFreeSpins = string();
  washMeBubbleChatSpin = 0;
}
export class PetWashMeSettingsModel {
  readonly machinesWithoutFreeSpins: readonly number[];

  constructor(
    machineIds: string | undefined,
    /** How many spins pass between two reminders; 0 for none. */
    readonly washMeBubbleChatSpin = 0,
  ) {
    this.machinesWithoutFreeSpins = (machineIds ?? '').split(',').map(Number);
  }
}

/** A part that the body of the character shows from a level on. */
export class PetBodyPart {
  partName = string();
  fromLevel = 0;
}

const characterLevels = [1, 4, 7];
export class PetHelper {
  /** The pet grows up in three steps. */
  static getArtifactoryCharacterLevel(petLevel: number): number {
    return Math.max(1, characterLevels.filter((level) => petLevel >= level).length);
  }
}

export class PetConstants {
  static readonly TUTORIAL_PAGES_NUMBER = 4;
}
