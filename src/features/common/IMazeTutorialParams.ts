/** The names under which the server counts the tutorials of a maze board. */
export interface IMazeTutorialParams {
  readonly walkthroughTutorialTypePart1: string;
  readonly walkthroughTutorialTypePart2: string;
  readonly walkthroughIntroduction: string;
}
