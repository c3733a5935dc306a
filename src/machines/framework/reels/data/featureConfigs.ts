import { ValueRecord } from '#core/records/ValueRecord';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import type { ReelIcons } from '../../core/answers/iconMatrices';

// The defaults and small records of machine features. Times are milliseconds.

export class IdleAnimationIntervals {
  idleAnimationMinInterval = 5000;
  idleAnimationMaxInterval = 7000;
}

export class ChangeToBonusDelays {
  delayBeforeChangeToBonus = 1000;
  delayAfterChangeToBonus = 3000;
}

export class ScatterIconsConfig {
  scatterIconId = 1;
  freeSpinsScatterIconId = 31;
  progressiveIconId = 26;
}

export class CavemanIconsConfig {
  cavemanIconId = 3;
  delayAfterIconReplace = 700;
  scatterFSIconId = 25;
  expandingIconsIds = [13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23];
}

export class FastCashIconsConfig {
  fastCashIconId = 11;
  fastCashPriceIconId = 14;
}

export class ActiveDimmedAnimationPair extends ValueRecord {
  constructor(
    public activeAnimation?: AbstractIntervalAction,
    public dimmedAnimation?: AbstractIntervalAction,
  ) {
    super();
  }
}

export class GoldenIconIds extends ValueRecord {
  constructor(
    public regularId = 0,
    public goldenId = 0,
    public fakeGoldenId = 0,
  ) {
    super();
  }
}

export class SceneObjectAtPosition extends ValueRecord {
  startPosition: Vector2D;

  constructor(
    startPosition: IPoint = Vector2D.ZERO,
    public sceneObject: AbstractNode,
  ) {
    super();
    this.startPosition = new Vector2D().copyFrom(startPosition);
  }
}

export class SceneAtPosition extends ValueRecord {
  startPosition: Vector2D;

  constructor(
    startPosition: IPoint = Vector2D.ZERO,
    public scene: AbstractNode,
  ) {
    super();
    this.startPosition = new Vector2D().copyFrom(startPosition);
  }
}

export enum QuestType {
  Girl,
}

export class QuestProgressRecord {
  index = 0;
  type = QuestType.Girl;
  progress = 0;
  oldProgress = 0;
  size = 0;
  lampIndex = 0;
  lampCount = 0;
  tierIndex = 0;
  reels: ReelIcons | undefined = undefined;
  winAmount = 0;

  copyTo(target: QuestProgressRecord) {
    Object.assign(target, this);
  }
}
