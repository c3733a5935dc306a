import { SECOND } from '#core/dates';
import { Signal } from '#core/signals/Signal';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { InterpolateIntervalAction } from '#engine/scene/actions/InterpolateIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { IStepper } from '#engine/scene/IFramePulse';
import type { PachinkoDropBallResult } from '../data/PachinkoDataProvider';
import { PachinkoObstacleType } from './pachinkoObstacles';
import { DropMoveDirection, gravity, type PachinkoPath, type PachinkoPathPoint } from './PachinkoPathsGenerator';
import type { PachinkoScreenController } from './PachinkoScreenController';

const fallTime = 260;
const fallDepth = 34;
const swimmingSpeed = 230;
const missDistance = 80;
const swings = 2;
const swingWidth = 200;

/** Plays a path back. Between two contacts the ball falls freely; in the mouth of a tube it rolls. */
export class PachinkoBallManager {
  /** Where the ball's path ends, above its tube. */
  finishPosition = new Vector2D();
  private readonly position = new Vector2D();
  private screenController!: PachinkoScreenController;

  init(screenController: PachinkoScreenController) {
    this.screenController = screenController;
  }

  getActions(path: PachinkoPath): AbstractAction[] {
    this.finishPosition = path.at(-1)!.position;
    const show = new FuncIntervalAction(() => (this.screenController.ballVisibility = true));
    return [show, ...path.slice(0, -1).map((point, index) => this.getFlightAction(point, path[index + 1]!))];
  }

  getActionsToFall(path: PachinkoPath): AbstractAction[] {
    const { x, y } = path.at(-1)!.position;
    const fall = (_from: number, _to: number, part: number) => part * part;
    return [
      new InterpolateIntervalAction().withParameters(fallTime, 0, 1, fall, (part) => {
        this.screenController.ballPosition = this.position.set(x, y + fallDepth * part);
      }),
    ];
  }

  private getFlightAction(
    { position: from, velocity, duration, obstacleIndex, obstacleType }: PachinkoPathPoint,
    { position: to }: PachinkoPathPoint,
  ) {
    const pull = obstacleType === PachinkoObstacleType.Clear ? 0 : gravity / 2;
    const length = duration / SECOND;
    // The ball was pushed out of what it has hit, which is spread over the flight.
    const missX = to.x - from.x - velocity.x * length;
    const missY = to.y - from.y - (velocity.y + pull * length) * length;
    const flight = new InterpolateIntervalAction().withParameters(
      duration,
      0,
      1,
      MathHelper.linearInterpolation,
      (part) => {
        const time = part * length;
        this.screenController.ballPosition = this.position.set(
          from.x + velocity.x * time + missX * part,
          from.y + (velocity.y + pull * time) * time + missY * part,
        );
      },
    );
    if (obstacleType !== PachinkoObstacleType.Peg) return flight;
    const light = new FuncIntervalAction(() => this.screenController.lightPeg(obstacleIndex));
    return new SequenceInterval([light, flight]);
  }
}
export { PachinkoBallManager as IPachinkoBallManager };

/** Lets the octopus swim to and fro, and takes it to the place where a path begins. */
export class PachinkoDropTubeManager implements IStepper {
  /** The octopus is where the ball is to be let go. */
  readonly tubeStopped = new Signal();
  readonly currentDropPosition = new Vector2D();
  currentMoveDirection = DropMoveDirection.Right;
  private screenController: PachinkoScreenController | undefined;
  private range = { left: 0, right: 0 };
  private target: number | undefined;

  init(screenController: PachinkoScreenController) {
    this.screenController = screenController;
    this.range = { left: screenController.minDropTubePosition.x, right: screenController.maxDropTubePosition.x };
    this.currentDropPosition.set((this.range.left + this.range.right) / 2, screenController.dropTubePosition.y);
    screenController.dropTubePosition = this.currentDropPosition;
  }

  start() {
    this.target = undefined;
    this.screenController?.screen.framePulse.add(this);
  }

  onDropClicked(path: PachinkoPath) {
    this.target = path[0]!.position.x;
    this.currentMoveDirection =
      this.target < this.currentDropPosition.x ? DropMoveDirection.Left : DropMoveDirection.Right;
  }

  step(milliseconds: number) {
    const { currentDropPosition: position, range } = this;
    const isLeft = this.currentMoveDirection === DropMoveDirection.Left;
    const end = this.target ?? (isLeft ? range.left : range.right);
    const way = (swimmingSpeed * milliseconds) / SECOND;
    const isThere = Math.abs(end - position.x) <= way;
    position.x = isThere ? end : position.x + (isLeft ? -way : way);
    if (this.screenController) this.screenController.dropTubePosition = position;
    if (!isThere) return;
    if (this.target === undefined) {
      this.currentMoveDirection = isLeft ? DropMoveDirection.Right : DropMoveDirection.Left;
    } else {
      this.dispose();
      this.tubeStopped.emit();
    }
  }

  dispose() {
    this.screenController?.screen.framePulse.remove(this);
  }
}
export { PachinkoDropTubeManager as IPachinkoDropTubeManager };

/** Moves the oyster. It is under the ball at the end only when the drop has won the jackpot. */
export class JackpotPaddleController {
  private readonly position = new Vector2D();
  private screenController!: PachinkoScreenController;

  init(screenController: PachinkoScreenController) {
    this.screenController = screenController;
    this.position.copyFrom(screenController.jackpotPaddlePosition);
  }

  getSequenceJackpotPaddleInterval(finish: IPoint, duration: number, { jackpotCoins }: PachinkoDropBallResult) {
    const right = this.screenController.jackpotPaddleRightPosition;
    const left = this.screenController.border.width - right;
    const start = this.position.x;
    // A near miss keeps the player hoping until the last moment.
    const miss = finish.x + (finish.x > (left + right) / 2 ? -missDistance : missDistance);
    const end = jackpotCoins > 0 ? finish.x : miss;
    return new InterpolateIntervalAction().withParameters(duration, 0, 1, MathHelper.linearInterpolation, (part) => {
      const swing = Math.sin(part * Math.PI * 2 * swings) * swingWidth * (1 - part);
      this.position.x = MathHelper.clamp(start + (end - start) * part + swing, left, right);
      this.screenController.jackpotPaddlePosition = this.position;
    });
  }
}
export { JackpotPaddleController as IJackpotPaddleController };
