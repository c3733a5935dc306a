import { enumTools } from '#core/records/enumTools';

export enum GameOrientation {
  Landscape,
  Portrait,
  /** Names a variant of scenes only; the screen takes it for landscape. */
  LandscapeLac,
}
export const GameOrientationTools = enumTools('GameOrientation', GameOrientation);
