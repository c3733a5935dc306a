import { StageParams } from '#app/stages/params/StageParams';

export enum VipCenterOpenSource {
  /** The player has pressed its button. */
  Button,
  /** It is shown while the lobby loads. */
  DuringLogin,
}
export enum VipCenterOpenTab {
  Default,
  VipClub,
  NewsFeed,
}
export enum VipCenterGroupType {
  VipCenter,
  NewsFeed,
}

export class VipCenterOpenParams extends StageParams {
  constructor(
    readonly openSource = VipCenterOpenSource.Button,
    readonly openTab = VipCenterOpenTab.Default,
    readonly focusedInAppId = 0,
    readonly focusedPersonalOfferId?: string,
  ) {
    super();
  }
}
