import type { IMazeTutorialParams } from '../../common/IMazeTutorialParams';

export class MazeWalkthroughNames implements IMazeTutorialParams {
  readonly walkthroughTutorialTypePart1 = 'Maze-Walkthrough-1';
  readonly walkthroughTutorialTypePart2 = 'Maze-Walkthrough-2';
  readonly walkthroughIntroduction = 'Maze-Introduction';
}
