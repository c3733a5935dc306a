import { InvalidOperationException } from '#core/errors';
import { Signal } from '#core/signals/Signal';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { type TimeFunction, TweenersCubic, TweenersLinear, TweenersQuad } from '#engine/scene/actions/easing';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { InterpolateIntervalAction } from '#engine/scene/actions/InterpolateIntervalAction';
import { RotationSpeed, WheelDirection, type WheelSector, WheelUtils } from './wheelRecords';

export interface IWheelSpinContext {
  readonly currentAngle: number;
}

/** One phase of a spin. It is prepared at the moment when it begins. */
export class WheelActionPhase {
  readonly angleChanged = new Signal<[angle: number]>();

  constructor(
    public index = 0,
    public action: AbstractIntervalAction = new EmptyIntervalAction(),
  ) {}

  get duration() {
    return Math.trunc(this.action.durationInMilliseconds);
  }

  verifyState() {}
  /** The phases before the stop may get no target: the server may still be asked. */
  prepareAction(_context: IWheelSpinContext, _target: WheelSector | undefined) {}
}

/** Turns at full speed. */
export class WheelRotationPhase extends WheelActionPhase {
  direction = WheelDirection.Right;
  speed = new RotationSpeed(0);
  protected plannedDuration = 0;
  protected easing: TimeFunction = TweenersLinear.linearOnUnitInterval;

  withIndex(index: number) {
    this.index = index;
    return this;
  }

  withDirection(direction: WheelDirection) {
    this.direction = direction;
    return this;
  }

  withDuration(duration: number) {
    this.plannedDuration = duration;
    return this;
  }

  withRotationSpeed(speed: RotationSpeed) {
    this.speed = speed;
    return this;
  }

  /** 1 where the angle grows, -1 where it falls. */
  get sign() {
    return this.direction === WheelDirection.Right ? 1 : -1;
  }

  override verifyState() {
    this.demand(this.speed.anglePerMillisecond > 0, '_rotationSpeed');
  }

  override prepareAction({ currentAngle }: IWheelSpinContext, _target: WheelSector | undefined) {
    const distance = this.getDistance(currentAngle);
    this.action = new InterpolateIntervalAction()
      .withParameters(
        this.getDuration(distance),
        currentAngle,
        currentAngle + this.sign * distance,
        MathHelper.linearInterpolation,
        (angle) => this.angleChanged.emit(angle),
      )
      .withTimeFunction(this.easing);
  }

  protected getDistance(_currentAngle: number) {
    return this.speed.anglePerMillisecond * this.plannedDuration;
  }

  protected getDuration(_distance: number) {
    return this.plannedDuration;
  }

  /** The angle that the wheel covers while its speed changes evenly between rest and full speed. */
  protected getAccelerateDistance(duration: number) {
    return (this.speed.anglePerMillisecond * duration) / 2;
  }

  protected demand(isAssigned: boolean, field: string) {
    if (!isAssigned) throw new InvalidOperationException(`${field} is not assigned`);
  }
}

export class WheelEasingPhase extends WheelRotationPhase {
  withEasing(easing: TimeFunction) {
    this.easing = easing;
    return this;
  }

  /** A phase that speeds up covers just so much that it ends at full speed, without a jerk. */
  protected override getDistance(currentAngle: number) {
    const finalSlope = (1 - this.easing(0.999)) / 0.001;
    return finalSlope > 1
      ? super.getDistance(currentAngle) / finalSlope
      : this.getAccelerateDistance(this.plannedDuration);
  }
}

/** Turns at full speed up to an angle. */
export class WheelStopDistancePhase extends WheelRotationPhase {
  private stopDistance = 0;

  /** Takes the distance in turns. */
  withStopDistance(stopDistance: number) {
    this.stopDistance = stopDistance;
    return this;
  }

  override verifyState() {
    super.verifyState();
    this.demand(this.stopDistance > 0, '_stopDistance');
  }

  protected getTargetAngle() {
    return WheelUtils.asCircleAngle(360 * this.stopDistance);
  }

  protected override getDistance(currentAngle: number) {
    return WheelUtils.getDistance(this.getTargetAngle(), currentAngle, this.direction);
  }

  protected override getDuration(distance: number) {
    return Math.trunc(distance / this.speed.anglePerMillisecond);
  }
}

/** Turns at full speed up to the angle from which the slowing down ends in the middle of the target. */
export class WheelDecelerationPhase extends WheelStopDistancePhase {
  private decelerateDuration = 0;
  private stopAngle = 0;

  withDecelerateDuration(duration: number) {
    this.decelerateDuration = duration;
    return this;
  }

  override verifyState() {
    super.verifyState();
    this.demand(this.decelerateDuration !== 0, '_decelerateDuration');
  }

  override prepareAction(context: IWheelSpinContext, target: WheelSector | undefined) {
    if (target) this.stopAngle = target.segment.medianAngle;
    super.prepareAction(context, target);
  }

  protected override getTargetAngle() {
    return WheelUtils.getDistance(this.stopAngle, this.sign * this.getAccelerateDistance(this.decelerateDuration));
  }
}

export class WheelSpinConfig {
  rotationsPerSecond = 0.9;
  direction = WheelDirection.Right;
  accelerateDuration = 600;
  rotationDuration = 500;
  decelerateDuration = 3000;
  stopDistance = 0.5;
}

export class WheelSpinPhaseBuilder {
  build(config: WheelSpinConfig): WheelRotationPhase[] {
    const speed = new RotationSpeed(config.rotationsPerSecond);
    return [
      new WheelEasingPhase().withDuration(config.accelerateDuration).withEasing(TweenersCubic.easeInOnUnitInterval),
      new WheelRotationPhase().withDuration(config.rotationDuration),
      this.createStopPhase().withDecelerateDuration(config.decelerateDuration).withStopDistance(config.stopDistance),
      new WheelEasingPhase().withDuration(config.decelerateDuration).withEasing(this.getStopEasing()),
    ].map((phase, index) => phase.withIndex(index).withDirection(config.direction).withRotationSpeed(speed));
  }

  protected createStopPhase() {
    return new WheelDecelerationPhase();
  }

  protected getStopEasing(): TimeFunction {
    return TweenersQuad.easeOutOnUnitInterval;
  }
}
