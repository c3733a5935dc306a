import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { IRectangle } from '#engine/graphics/math/RectangleBase';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** What the ball has touched. `Clear` are the mouths of the tubes. */
export enum PachinkoObstacleType {
  None,
  Clear,
  Peg,
  Wall,
}
export enum ObstacleCollisionType {
  NoCollision,
  Touching,
  /** The ball has sunk into the obstacle and must be pushed out. */
  Overlapping,
}

export const ballRadius = 11;
/** The share of its speed that the ball keeps when it bounces. */
const bounce = 0.5;
/** A ball that comes slowly still jumps, so that it never rests on a peg. */
const leastBounce = 70;

/** Something on the board that turns the ball aside. */
export abstract class PachinkoObstacle {
  abstract readonly obstacleType: PachinkoObstacleType;
  /** The way from the point of contact to the middle of a ball that touches the obstacle. */
  readonly requiredDistance: number = ballRadius;

  /** The point of the obstacle that is nearest to the ball. */
  abstract intersection(ballPosition: IPoint): IPoint;

  collisionType(ballPosition: IPoint): ObstacleCollisionType {
    const distance = Vector2D.distance(ballPosition, this.intersection(ballPosition));
    if (distance > this.requiredDistance) return ObstacleCollisionType.NoCollision;
    return distance < this.requiredDistance ? ObstacleCollisionType.Overlapping : ObstacleCollisionType.Touching;
  }

  /** The velocity after the contact. A ball that is leaving already keeps its own. */
  ballVelocity(separation: IPoint, velocity: IPoint, _isRolling: boolean): Vector2D {
    const away = Vector2D.normalize(separation);
    const approach = Vector2D.dot(velocity, away);
    if (approach >= 0) return new Vector2D(velocity.x, velocity.y);
    const speed = Math.max(leastBounce, -bounce * approach);
    return Vector2D.add(velocity, Vector2D.scale(away, speed - approach, away));
  }
}

export class PachinkoPegObstacle extends PachinkoObstacle {
  readonly obstacleType = PachinkoObstacleType.Peg;
  override readonly requiredDistance: number;

  constructor(
    private readonly middle: IPoint,
    radius: number,
  ) {
    super();
    this.requiredDistance = radius + ballRadius;
  }

  override intersection() {
    return this.middle;
  }
}

/** A wall of the board. It stands for a node that is drawn as a vertical line. */
export class PachinkoLineObstacle extends PachinkoObstacle {
  readonly obstacleType = PachinkoObstacleType.Wall;
  private line: { readonly x1: number; readonly y1: number; readonly x2: number; readonly y2: number } | undefined;

  constructor(private readonly node: AbstractNode) {
    super();
  }

  /** The wall has no ends for the ball. */
  override intersection(ballPosition: IPoint) {
    this.line ??= this.calculateLineParams();
    return { x: this.line.x1, y: ballPosition.y };
  }

  calculateLineParams() {
    const { x, y } = this.node.transformModel.position;
    return { x1: x, y1: y, x2: x, y2: y + this.node.boundingRect.width };
  }
}

/** The mouth of a tube. The ball does not bounce there, but rolls on. */
export class PachinkoTubeObstacle extends PachinkoObstacle {
  readonly obstacleType = PachinkoObstacleType.Clear;

  constructor(private readonly mouth: IRectangle) {
    super();
  }

  override intersection({ x }: IPoint) {
    const { mouth } = this;
    return { x: MathHelper.clamp(x, mouth.x, mouth.x + mouth.width), y: mouth.y };
  }

  override ballVelocity(separation: IPoint, velocity: IPoint, isRolling: boolean) {
    return isRolling ? new Vector2D(velocity.x / 2, 0) : super.ballVelocity(separation, velocity, isRolling);
  }
}
