import { json, list, record, string } from '#core/records/fields';

export class MachineClientInfoDto {
  platform = string();
  version = string();
}

export class MachineStateSaveDto {
  machineId = 0;
  stateId = json();
  clientInfo = record(MachineClientInfoDto, new MachineClientInfoDto());
  userGameSave = json();
  /** Shared by all players. */
  sharedSave = json();
}

export class SkuBoxDto {
  id = 0;
  transparent = false;
  bundleId = json();
  type = json();
  subType = json();
}

export class BetRangePackageDto {
  packageId = 0;
  bundleId = json();
}

/** The booster packages that are offered for one range of bets. */
export class BetRangePackagesDto {
  /** The smallest total bet of the range; -1 marks the range of the machine's largest bet. */
  minBet = 0;
  packageGroup = 0;
  packages = list(BetRangePackageDto);
}
