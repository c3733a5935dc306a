import { Transform2D } from '../../../graphics/math/Transform2D';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import { DirtyFlags } from '../../../graphics/models/WorldColorModel';

/** Pulls where a bone stands in the world towards where a target stands. */
export class BlendTransform {
  target: TransformModel | undefined;
  private share = 0;
  private dirty = true;
  private readonly saved = new Transform2D();
  /** A target at rest is not updated and keeps its last `worldDirty`, so its version tells whether it has moved. */
  private targetVersion = -1;

  constructor(readonly bone1: TransformModel) {}

  /** 0 leaves the bone where it is, 1 puts it on the target. */
  get amount() {
    return this.share;
  }

  set amount(amount: number) {
    this.share = amount;
    this.dirty = true;
  }

  /** It runs after each calculation of the bone's world values. */
  calculate() {
    const { bone1, target } = this;
    const hasMoved = (bone1.worldDirty & DirtyFlags.GENERAL) !== 0;
    if (hasMoved) this.saved.copyFrom(bone1.worldTransform);
    if (!target || !(this.dirty || hasMoved || target.worldVersion !== this.targetVersion)) return;
    Transform2D.linearInterpolation(this.saved, target.worldTransform, this.share, bone1.worldTransform);
    bone1.markWorldDirty();
    this.targetVersion = target.worldVersion;
    this.dirty = false;
  }
}
