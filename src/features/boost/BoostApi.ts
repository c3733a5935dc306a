import { date, list, map, record, string } from '#core/records/fields';
import { BoostSettings } from '#framework/api/boosters/boosterRecords';
import { get, restApi } from '#framework/api/pipeline/restApi';

export class BoosterDto {
  name = '';
  multiplier = 0;
}
export class BoostOfferDto {
  imageUrl = string();
  durationInMin = 0;
  boostType = string();
  availableBoosters = list(BoosterDto, []);
}
export class ActiveBoostDto {
  boostType = string();
  endDate = date();
  usedBoosters = map(String, Number);
}
export class BoostInfoResponse {
  settings = record(BoostSettings, new BoostSettings());
  offer = record(BoostOfferDto);
  activeBoost = record(ActiveBoostDto);
}

export class BoostApi extends restApi('Boost', { getBoostInfoAsync: get('boost-info', BoostInfoResponse) }) {}
