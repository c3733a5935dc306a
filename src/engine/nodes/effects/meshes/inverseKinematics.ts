import { Description } from '../../../graphics/Description';
import { MathHelper } from '../../../graphics/math/MathHelper';
import { type IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import type { TransformModel } from '../../../graphics/models/TransformModel';

/** How a bone grows when it is stretched or compressed. */
export enum InverseKinematicMode {
  Uniform,
  /** The bone stretches along its x axis only. */
  Lengthwise,
}

/** What a solver finds: the scale of the first bone, and the angles of the first two in radians. */
export class BoneAngle extends Description {
  scale = new Vector2D(1, 1);
  angle1 = 0;
  angle2 = 0;
}

const solution = /* @__PURE__ */ new BoneAngle();
const goal = /* @__PURE__ */ new Vector2D();
const upper = /* @__PURE__ */ new Vector2D();
const lower = /* @__PURE__ */ new Vector2D();

/** Turns and scales a bone so that its child `bone2` points at a target. */
export class InverseKinematic2Constraint {
  bone1: TransformModel | undefined;
  bone2: TransformModel | undefined;
  target: TransformModel | undefined;
  mode = InverseKinematicMode.Uniform;
  /** Whether the bone shrinks for a target that is too near. */
  compress = false;
  /** Whether it grows for one that is too far. */
  stretch = false;
  /** Models at rest keep their last `worldDirty`, so their versions tell whether they have moved. */
  private parentVersion = -1;
  private targetVersion = -1;

  /** Runs before the world values of the bones are calculated. */
  calculate(parent: TransformModel) {
    const { bone1, bone2, target } = this;
    if (!bone1 || !bone2 || !target) return;
    const hasMoved = parent.worldVersion !== this.parentVersion || target.worldVersion !== this.targetVersion;
    if (!hasMoved && !this.hasDirtyBone()) return;
    this.parentVersion = parent.worldVersion;
    this.targetVersion = target.worldVersion;
    if (!parent.invertTransformVector(target.worldTransform.position, goal)) return;
    goal.x -= bone1.x;
    goal.y -= bone1.y;
    if (!this.solve(goal, reach(bone1, bone2, upper), solution)) return;
    bone1.angle = MathHelper.toDegrees(solution.angle1);
    bone1.scale = solution.scale;
  }

  protected hasDirtyBone() {
    return (this.bone1!.dirty | this.bone2!.dirty) !== 0;
  }

  /** Both vectors begin at the first bone's pivot. False when there is no solution. */
  protected solve(target: Vector2D, tip: Vector2D, result: BoneAngle) {
    const factor = this.factorFor(target.length, tip.length, tip.length);
    if (this.mode === InverseKinematicMode.Lengthwise && tip.x) {
      result.scale.set(Math.sqrt(Math.max(0, (factor * tip.length) ** 2 - tip.y ** 2)) / Math.abs(tip.x), 1);
    } else {
      result.scale.set(factor, factor);
    }
    result.angle1 = angleOf(target) - angleOf(Vector2D.multiply(tip, result.scale, tip));
    return true;
  }

  /** The factor by which the bones reach the distance, as far as they may stretch or compress. */
  protected factorFor(distance: number, shortest: number, longest: number) {
    if (this.stretch && distance > longest && longest > 0) return distance / longest;
    return this.compress && distance < shortest ? distance / shortest : 1;
  }
}

/** Bends an arm of two bones so that its end, `bone3`, lies on the target. It always scales uniformly. */
export class InverseKinematic3Constraint extends InverseKinematic2Constraint {
  bone3: TransformModel | undefined;
  /** It tells to which side the elbow bends. */
  bendsClockwise = true;

  protected override hasDirtyBone() {
    return super.hasDirtyBone() || !!this.bone3?.dirty;
  }

  protected override solve(target: Vector2D, elbow: Vector2D, result: BoneAngle) {
    const bone2 = this.bone2!;
    if (!this.bone3) return false;
    reach(bone2, this.bone3, lower);
    lower.x *= bone2.scaleX;
    lower.y *= bone2.scaleY;
    const first = elbow.length;
    const second = lower.length;
    if (!first || !second) return false;
    const factor = this.factorFor(target.length, Math.abs(first - second), first + second);
    const cosine = ((target.length / (factor || 1)) ** 2 - first ** 2 - second ** 2) / (2 * first * second);
    const bend = Math.acos(MathHelper.clamp(cosine, -1, 1)) * (this.bendsClockwise ? 1 : -1);
    const lean = Math.atan2(second * Math.sin(bend), first + second * Math.cos(bend));
    result.scale.set(factor, factor);
    result.angle1 = angleOf(target) - lean - angleOf(elbow);
    result.angle2 = bend + angleOf(elbow) - angleOf(lower);
    bone2.angle = MathHelper.toDegrees(result.angle2);
    return true;
  }
}

/** Measures from the pivot of a bone to its child, in the bone's own coordinates. */
function reach(bone: TransformModel, child: TransformModel, result: Vector2D) {
  return result.set(child.x - bone.originX, child.y - bone.originY);
}

const angleOf = ({ x, y }: IPoint) => Math.atan2(y, x);
