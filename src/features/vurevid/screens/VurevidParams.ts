import { StageParams } from '#app/stages/params/StageParams';

/** How a screen of the race is opened. */
export class VurevidParams extends StageParams {
  constructor(
    /** The screen explains itself at the first visit. */
    public tutorialExists = false,
    /** The player has just joined. */
    public showJoinAnimation = false,
  ) {
    super();
  }
}
