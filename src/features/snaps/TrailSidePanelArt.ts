import { map, record, string } from '#core/records/fields';

export class TrailSidePanelCommonArt {
  buttonLeft = string();
  buttonRight = string();
  pickingPole = string();
  misteryBox = string();
  trailPhotoFrame = string();
}

export class TrailSidePanelArt {
  common = record(TrailSidePanelCommonArt);
  trailSegments = map(String, String);
  animals = map(String, String);
}
export { TrailSidePanelArt as SnapsSidePanelAssetUrlsDto };
