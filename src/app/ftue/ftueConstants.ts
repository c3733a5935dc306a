export const WalkthroughConstants = {
  FTUE_PATH_WALKTHROUGH: 'FtuePathWalkthrough',
  INTRO_TUTORIAL: 'FTUX-FirstTimeUXIntroTutorial',
  /** The user setting that holds what has happened since the last step. A step may wait for such a trigger. */
  FTUE_PATH_TRIGGER: 'FtuePathTrigger',
  MILESTONE_TRIGGER: 'milestone',
} as const;

export const WalkthroughActionConstants = {
  NEXT: 'next',
  CLOSE: 'close',
  START_PATH: 'startpath',
  /** The machine's id follows a colon. */
  OPEN_MACHINE: 'openmachine',
} as const;
