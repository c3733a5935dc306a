import { enumTools } from '#core/records/enumTools';
import { enumOf, list, record, string } from '#core/records/fields';
import { TtbCollectResult, TtbHistoryResult } from '#framework/api/bonus/timeTravelRecords';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export enum TtbSpinType {
  Free_Spin = 0,
  Re_Spin = 1,
  Fill_Spin = 2,
}
export const TtbSpinTypeTools = enumTools('TtbSpinType', TtbSpinType);

export class TtbBackgroundSettings {
  backgroundUrl = string();
  multiplier = 1;
}
export class TtbSettings {
  tutorialLink = string();
  backgroundSettings = record(TtbBackgroundSettings, new TtbBackgroundSettings());
}
export class TtbEventImage {
  eventId = 0;
  /** The server's number of the group, from 1 on. */
  groupId = 0;
  /** Unix time. */
  date = 0;
  imageUrl = string();
}
export class TtbImages {
  eventImages = list(TtbEventImage, []);
}
export class TtbInfo {
  /** A spin waits that costs nothing more. */
  available = false;
  nextAvailableSpinType = enumOf(TtbSpinTypeTools, TtbSpinType.Free_Spin);
  /** Unix time. */
  nextBonusDate = 0;
  usesLegacyMultiplier = false;
  /** The events that hang in the gallery. */
  collectedEvents = list(Number, []);
}

export class TtbApi extends restApi('TimeTravelBonus', {
  getSettings: get('settings', TtbSettings),
  getImages: get('images', TtbImages),
  getInfo: get('info', TtbInfo),
  getHistory: get('history', TtbHistoryResult),
  getCollect: post('collect', TtbCollectResult, (requestGUID: string) => ({ requestGUID })),
}) {}
