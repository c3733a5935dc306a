import type { Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

// A strip of items that scrolls past a marker.

export class LinearWheelParameters {
  acceleration = 2000;
  rotation = 5000;
  /** The distance of one update at full speed, and at the start. */
  movingDelta = 20;
  minimumDelta = 8;
  decelerationFactor = 0.02;
  startDecelerationItemsCount = 5;
}

export class LinearWheelItem {
  constructor(
    readonly id: number,
    private readonly node: AbstractNode,
  ) {}

  get position(): Readonly<Vector2D> {
    return this.node.transformModel.position;
  }
  set position(position) {
    this.node.transformModel.position = position;
  }
  get x() {
    return this.node.transformModel.x;
  }
  set x(x) {
    this.node.transformModel.x = x;
  }
  get y() {
    return this.node.transformModel.y;
  }
  get worldX() {
    return this.node.transformModel.worldTransform.position.x;
  }
}

export class LinearWheelItems {
  /** In the order of the strip. */
  readonly items: LinearWheelItem[];

  constructor(
    holders: readonly AbstractNode[],
    private readonly stopHolder: AbstractNode,
    private readonly parameters: LinearWheelParameters,
  ) {
    this.items = holders.map((node, id) => new LinearWheelItem(id, node));
  }

  get itemWidth() {
    return this.stopHolder.boundingRect.width;
  }
  get itemsCount() {
    return this.items.length;
  }
  /** The item that has left on one side comes in again on the other. */
  swapItem(x: number) {
    const item = this.items.shift()!;
    item.x = x;
    this.items.push(item);
  }
  isDecelerationActiveItem(getDistance: () => number) {
    const distance = getDistance();
    return (distance < 0 ? distance + this.itemsCount : distance) <= this.parameters.startDecelerationItemsCount;
  }
}

export interface ILinearWheelSystem {
  /** The time that the current state has lasted. */
  readonly interval: number;
  processMoving(delta: number): void;
}

export abstract class BaseWheelState {
  constructor(
    protected readonly system: ILinearWheelSystem,
    protected readonly parameters: LinearWheelParameters,
  ) {}

  /** Returns this state while it lasts, and then the next one. */
  abstract getState(): BaseWheelState;
  abstract getDelta(elapsed: number): number;
  processMoving(elapsed: number) {
    this.system.processMoving(this.getDelta(elapsed));
  }
}

export class LinearWheelAccelerationState extends BaseWheelState {
  constructor(
    system: ILinearWheelSystem,
    parameters: LinearWheelParameters,
    private readonly next: new (system: ILinearWheelSystem, parameters: LinearWheelParameters) => BaseWheelState,
  ) {
    super(system, parameters);
  }
  getState(): BaseWheelState {
    return this.system.interval < this.parameters.acceleration ? this : new this.next(this.system, this.parameters);
  }
  getDelta(elapsed: number) {
    const { acceleration, minimumDelta, movingDelta } = this.parameters;
    return elapsed >= acceleration
      ? movingDelta
      : minimumDelta + (elapsed * (movingDelta - minimumDelta)) / acceleration;
  }
}
