import { ColorTools } from '../math/ColorTools';
import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator } from './ModelsRegistrator';

export enum DirtyFlags {
  NONE = 0,
  /** Any change of geometry. */
  GENERAL = 1,
  /** Scale or skew. */
  LINEAR = 2,
  COLOR = 4,
  ALL = 7,
}

export interface IModelOwner {
  /** Called at the first change since the world values were last computed. */
  onModelDirty(): void;
}

/** Versions wrap around here, so that they stay small integers. */
export const VERSION_MASK = 0x3fffffff;

/**
 * A colour and what it becomes under the colours of all ancestors. A model remembers which parent, in which version,
 * its world values stem from, so they come out right after a change of parent and after updates that it has missed.
 */
export class WorldColorModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.worldColorModelTypeInt;

  /**
   * Starts undefined on purpose. A half-clear colour is too large for the script engine's small integers: kept boxed,
   * it is passed on in every draw as it is, where a plain number field would be boxed anew each time.
   */
  worldColor: number;
  /** The `DirtyFlags` of what was set since the last calculation. */
  dirty: number = DirtyFlags.COLOR;
  /** The `DirtyFlags` of the world values that the last calculation changed. */
  worldDirty = 0;
  owner: IModelOwner | undefined = undefined;
  private ownColor = ColorTools.WHITE;
  private colorVersion = 0;
  private parentColorVersion = 0;
  private lastParent: WorldColorModel | undefined = undefined;

  constructor() {
    super();
    this.worldColor = ColorTools.WHITE;
  }

  get intType() {
    return WorldColorModel.INT_TYPE;
  }

  get color() {
    return this.ownColor;
  }

  set color(color: number) {
    if ((color | 0) === this.ownColor) return;
    this.ownColor = color | 0;
    this.invalidate(DirtyFlags.COLOR);
  }

  /** The alpha of `color`, from 0 to 1. */
  get opacity() {
    return ColorTools.alpha(this.ownColor) / 255;
  }

  set opacity(opacity: number) {
    this.color = ColorTools.withAlpha(this.ownColor, Math.round(Math.max(0, Math.min(1, opacity)) * 255));
  }

  invalidate(flags: number = DirtyFlags.ALL) {
    const wasClean = this.dirty === 0;
    this.dirty |= flags;
    if (wasClean) this.owner?.onModelDirty();
  }

  calculateWorldParams(parent: WorldColorModel) {
    this.calculateWorldColor(parent);
  }

  /** Also begins a calculation: what was dirty, and everything under a new parent, becomes `worldDirty`. */
  protected calculateWorldColor(parent: WorldColorModel) {
    this.worldDirty = parent === this.lastParent ? this.dirty : DirtyFlags.ALL;
    this.lastParent = parent;
    this.dirty = 0;
    if (parent.colorVersion === this.parentColorVersion && !(this.worldDirty & DirtyFlags.COLOR)) return;
    this.worldColor = ColorTools.multiply(this.ownColor, parent.worldColor);
    this.worldDirty |= DirtyFlags.COLOR;
    this.parentColorVersion = parent.colorVersion;
    this.colorVersion = (this.colorVersion + 1) & VERSION_MASK;
  }
}
