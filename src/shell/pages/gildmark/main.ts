// The script of the loyalty programme. The web page loads it when the player first opens the programme's popup, and the
// phone's loyalty page as "sdk/gildmark.js".
import { UuidGenerator } from '#features/common/loyalty/UuidGenerator';
import { DataWarehouse, EventDispatcher, Gildmark, Pair } from './Gildmark';
import { GildmarkPopup, GildmarkPopupEvent } from './GildmarkPopup';
import * as records from './programmeRecords';

const dataWarehouse = new DataWarehouse();

export const VXQ = {
  ...records,
  EventDispatcher,
  Pair,
  GildmarkPopupEvent,
  UUID: UuidGenerator,
  DataWarehouse: dataWarehouse,
  Gildmark: new Gildmark(dataWarehouse),
  GildmarkPopup: new GildmarkPopup(),
};
Object.assign(globalThis, { VXQ });
